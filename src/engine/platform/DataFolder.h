#pragma once

#include <string>
#include <string_view>

/// Where the client keeps what outlives a run: preferences, state, secrets and downloads.
namespace DataFolder {

/// The folder, without a slash at its end. Unless Use chose another one, it is $CLIENT_DATA when that is set,
/// else "client" where the system keeps its programs' data.
std::string Path();

/// The path of a file or folder in it. The name is our own; foreign ones go through FileNames.
std::string File(std::string_view name);

/// Takes another folder from now on: tests bring their own, and so does a practice game, whose made-up player
/// must not mix with the real one. An empty path returns to the usual folder.
void Use(std::string path);

} // namespace DataFolder
