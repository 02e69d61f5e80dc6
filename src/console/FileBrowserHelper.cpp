#include "console/FileBrowserHelper.h"

#include "engine/core/Log.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/FileDialog.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"

#include <filesystem>

using Path = std::filesystem::path;

static constexpr const char* LAST_BROWSER_SAVE_PATH = "last_browser_save_path";

static void KeepFolder(const Path& folder) {
    Preferences::SetText(LAST_BROWSER_SAVE_PATH, folder.string());
}

std::string FileBrowserHelper::GetDefaultPath(const std::string& fileName) {
    const std::string last = Preferences::GetText(LAST_BROWSER_SAVE_PATH);
    return (Path(last.empty() ? DataFolder::Path() : last) / fileName).string();
}

void FileBrowserHelper::SaveFile(const std::string& fileName, const std::string& text, Callback<> onDone) {
    FileDialog::Show(FileDialog::Kind::Save, "Save", GetDefaultPath(fileName),
                     [=](const std::string& chosen) {
                         if (!chosen.empty()) {
                             std::error_code problem;
                             const bool isFolder = std::filesystem::is_directory(chosen, problem);
                             const Path path = isFolder ? Path(chosen) / fileName : Path(chosen);
                             KeepFolder(path.parent_path());
                             Log::Info("Path: {}", path.string());
                             Files::Write(path.string(), text);
                         }
                         onDone();
                     });
}

void FileBrowserHelper::SaveFiles(const OrderedMap<std::string, std::string>& texts, Callback<> onDone) {
    FileDialog::Show(FileDialog::Kind::Folder, "Save", GetDefaultPath(""), [=](const std::string& folder) {
        if (!folder.empty()) {
            KeepFolder(folder);
            for (const auto& [name, text] : texts) Files::Write((Path(folder) / name).string(), text);
        }
        onDone();
    });
}

void FileBrowserHelper::GetData(const std::string& fileName, Callback<std::string> onRead) {
    if (!onRead) return;
    FileDialog::Show(FileDialog::Kind::Open, "Load", GetDefaultPath(fileName),
                     [=](const std::string& chosen) {
                         if (!chosen.empty()) KeepFolder(Path(chosen).parent_path());
                         onRead(chosen.empty() ? "" : Files::Read(chosen).value_or(""));
                     });
}

void FileBrowserHelper::GetBrowserPath(Callback<std::string> onChosen) {
    FileDialog::Show(FileDialog::Kind::Folder, "Load", GetDefaultPath(""), [=](const std::string& folder) {
        if (!folder.empty()) KeepFolder(folder);
        onChosen(folder);
    });
}
