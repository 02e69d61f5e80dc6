/*
 * Finds files by relative path in a list of root folders that all functions here share. Locate
 * checks a path and searches the roots from the newest to the oldest, and Read opens what it
 * finds. List merges the files of all roots instead.
 */
#include "engine/core/Resources.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>

namespace fs = std::filesystem;

namespace Resources {

namespace {

std::vector<std::string> folders;

/// Paths may come from downloaded content, so they mustn't lead out of the folders.
bool IsInside(std::string_view path) {
    // An absolute path would replace the folder it is appended to, and a null character would cut
    // the name short in system calls.
    if (path.empty() || path.front() == '/' || path.find('\0') != std::string_view::npos) return false;
    const fs::path parts(path);
    // Whole parts are compared: "a/../b" is refused, "a..b" is not.
    return std::none_of(parts.begin(), parts.end(), [](const fs::path& part) { return part == ".."; });
}

} // namespace

void AddFolder(std::string folder) {
    folders.push_back(std::move(folder));
}
void ClearFolders() {
    folders.clear();
}

std::string Locate(std::string_view path) {
    if (!IsInside(path)) return {};
    // The folder that was added last wins.
    for (auto folder = folders.rbegin(); folder != folders.rend(); ++folder) {
        const fs::path file = fs::path(*folder) / path;
        std::error_code ignored;
        if (fs::is_regular_file(file, ignored)) return file.string();
    }
    return {};
}

std::optional<std::string> Read(std::string_view path) {
    const std::string file = Locate(path);
    if (file.empty()) return {};
    std::ifstream stream(file, std::ios::binary | std::ios::ate);
    if (!stream) return {};
    // The stream was opened at its end, so its position is the size.
    std::string content(static_cast<std::size_t>(stream.tellg()), '\0');
    stream.seekg(0).read(content.data(), static_cast<std::streamsize>(content.size()));
    if (!stream) return {};
    return content;
}

std::vector<std::string> List(std::string_view folder) {
    std::set<std::string> found;
    // An empty folder means the roots themselves, although IsInside refuses it.
    if (!folder.empty() && !IsInside(folder)) return {};
    for (const std::string& root : folders) {
        std::error_code ignored;
        // If a root lacks the folder, this is the end iterator and the loop is skipped.
        fs::recursive_directory_iterator walk(fs::path(root) / folder, ignored);
        for (; walk != fs::recursive_directory_iterator(); walk.increment(ignored)) {
            if (walk->is_regular_file(ignored)) {
                found.insert(fs::relative(walk->path(), root, ignored).generic_string());
            }
        }
    }
    return {found.begin(), found.end()};
}

} // namespace Resources
