/*
 * Keeps the folder's path in one variable, which the first call of Path fills in through Use.
 */
#include "engine/platform/DataFolder.h"

#include "engine/core/Log.h"

#include <SDL_filesystem.h>

#include <cstdlib>
#include <filesystem>

namespace DataFolder {

namespace {

std::string folder;

std::string DefaultFolder() {
    if (const char* chosen = std::getenv("CLIENT_DATA"); chosen && *chosen) return chosen;
    if (char* found = SDL_GetPrefPath("", "client")) {
        std::string path = found;
        SDL_free(found);
        return path;
    }
    Log::Warning("Can't find a folder for the player's data, so it will be lost when the client closes");
    // A new folder with a random name, since others could have prepared one with a known name.
    std::string path = (std::filesystem::temp_directory_path() / "client-XXXXXX").string();
    // mkdtemp replaces the X's within path itself, and only the player's account can access the
    // folder.
    return mkdtemp(path.data()) ? path : "";
}

} // namespace

std::string Path() {
    // Going through Use removes the slash with which SDL ends its path, and remembers a temporary
    // folder instead of making another one.
    if (folder.empty()) Use(DefaultFolder());
    return folder;
}

std::string File(std::string_view name) {
    return Path().append("/").append(name);
}

void Use(std::string path) {
    while (path.size() > 1 && path.ends_with('/')) path.pop_back();
    folder = std::move(path);
}

} // namespace DataFolder
