/*
 * Saves and loads through a file dialog, with the work done in the dialog's callback; an empty
 * choice means that the user cancelled. An accepted choice stores its folder in the preferences,
 * and GetDefaultPath reads it back for the next dialog, so saving and loading share one remembered
 * folder.
 */
#include "console/FileBrowserHelper.h"

#include "engine/core/Log.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/FileDialog.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"

#include <filesystem>

using Path = std::filesystem::path;

static constexpr const char* LAST_BROWSER_SAVE_PATH = "last_browser_save_path";

static void RememberFolder(const Path& folder) {
    Preferences::SetText(LAST_BROWSER_SAVE_PATH, folder.string());
}

std::string FileBrowserHelper::GetDefaultPath(const std::string& fileName) {
    const std::string last = Preferences::GetText(LAST_BROWSER_SAVE_PATH);
    // An empty `fileName` yields just the folder, as the folder dialogs need.
    return (Path(last.empty() ? DataFolder::Path() : last) / fileName).string();
}

void FileBrowserHelper::SaveFile(const std::string& fileName, const std::string& text, Callback<> onDone) {
    // Captures copies, so the texts and the callback stay valid even if the dialog answers after
    // this function has returned.
    const auto save = [=](const std::string& chosen) {
        const bool isCancelled = chosen.empty();
        if (!isCancelled) {
            std::error_code error;
            // A new file doesn't exist yet. Because `error` is passed, the check then gives false
            // instead of throwing. If "/tmp" is chosen for "a.json", the path becomes
            // "/tmp/a.json".
            const bool isFolder = std::filesystem::is_directory(chosen, error);
            const Path path = isFolder ? Path(chosen) / fileName : Path(chosen);
            RememberFolder(path.parent_path());
            Log::Info("Path: {}", path.string());
            Files::Write(path.string(), text);
        }
        // Runs after a cancel too, so the caller can't tell from it whether anything was written.
        onDone();
    };
    FileDialog::Show(FileDialog::Kind::Save, "Save", GetDefaultPath(fileName), save);
}

void FileBrowserHelper::SaveFiles(const OrderedMap<std::string, std::string>& texts, Callback<> onDone) {
    const auto save = [=](const std::string& folder) {
        const bool isCancelled = folder.empty();
        if (!isCancelled) {
            RememberFolder(folder);
            for (const auto& [name, text] : texts) Files::Write((Path(folder) / name).string(), text);
        }
        onDone();
    };
    FileDialog::Show(FileDialog::Kind::Folder, "Save", GetDefaultPath(""), save);
}

void FileBrowserHelper::GetData(const std::string& fileName, Callback<std::string> onRead) {
    if (!onRead) return;
    const auto read = [=](const std::string& chosen) {
        if (!chosen.empty()) RememberFolder(Path(chosen).parent_path());
        onRead(chosen.empty() ? "" : Files::Read(chosen).value_or(""));
    };
    FileDialog::Show(FileDialog::Kind::Open, "Load", GetDefaultPath(fileName), read);
}

void FileBrowserHelper::GetBrowserPath(Callback<std::string> onChosen) {
    const auto remember = [=](const std::string& folder) {
        if (!folder.empty()) RememberFolder(folder);
        // A cancel is passed on as an empty folder, which the receiver must check for.
        onChosen(folder);
    };
    FileDialog::Show(FileDialog::Kind::Folder, "Load", GetDefaultPath(""), remember);
}
