/*
 * Runs an installed dialog program and takes the path from what it prints. Show finds the program,
 * Command translates the request into its options, and StartOf prepares the path at which it
 * opens. The callback then turns the program's result into a path, or into an empty text if it
 * failed.
 */
#include "engine/platform/FileDialog.h"

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/platform/Programs.h"

#include <filesystem>

namespace FileDialog {

namespace {

std::vector<std::string> Command(const std::string& program, Kind kind, const std::string& title,
                                 const std::string& start) {
    if (program == "kdialog") {
        // These are in the order of Kind.
        static constexpr const char* options[] = {"--getopenfilename", "--getsavefilename",
                                                  "--getexistingdirectory"};
        // Kind::Save is 1, for example, and so picks "--getsavefilename". A new Kind needs an
        // option at the same position.
        return {program, "--title", title, options[static_cast<int>(kind)], start};
    }
    // zenity and qarma share these options. Opening a file is their default, so Kind::Open adds
    // nothing.
    std::vector<std::string> command = {program, "--file-selection", "--title=" + title,
                                        "--filename=" + start};
    if (kind == Kind::Save) command.insert(command.end(), {"--save", "--confirm-overwrite"});
    if (kind == Kind::Folder) command.emplace_back("--directory");
    return command;
}

/// Returns the absolute path, with a slash at the end if it is a folder. Without the slash, dialogs open the
/// folder's parent instead.
std::string StartOf(const std::string& start) {
    std::error_code ignored;
    const std::filesystem::path path = std::filesystem::absolute(start.empty() ? "." : start, ignored);
    // Appending an empty name adds just the slash: the folder "/home/a" becomes "/home/a/". A path
    // that doesn't exist isn't a folder, so it stays as it is.
    return (std::filesystem::is_directory(path, ignored) ? path / "" : path).string();
}

} // namespace

void Show(Kind kind, const std::string& title, const std::string& start, Callback<std::string> chosen) {
    const std::string program = Programs::FindFirst({"zenity", "kdialog", "qarma"});
    if (program.empty()) {
        Log::Warning("Can't show a file dialog: install zenity or kdialog");
        // Posted instead of called, so that chosen doesn't run before Show has returned.
        return MainThread::Post([chosen] { chosen(""); });
    }
    Programs::Start(Command(program, kind, title, StartOf(start)),
                    [chosen](bool succeeded, std::string path) {
                        // The program ends its output with a line break. Only one is removed,
                        // since a file's name may itself end with one.
                        if (path.ends_with('\n')) path.pop_back();
                        chosen(succeeded ? path : "");
                    });
}

} // namespace FileDialog
