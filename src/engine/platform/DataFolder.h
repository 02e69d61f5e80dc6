#pragma once

#include <string>
#include <string_view>

/// The folder for everything that outlives a run: preferences, state, secrets and downloads.
namespace DataFolder {

/// Returns the folder, without a slash at the end. Unless Use has set another one, it is $CLIENT_DATA or, if
/// that isn't set, "client" in the system's folder for application data.
std::string Path();

/// Returns the path of a file or folder in it. Only for names that we have chosen; for others, see FileNames.
std::string File(std::string_view name);

/// Sets another folder; an empty path restores the default. Tests have folders of their own, and so does a
/// practice game, so that its simulated player never replaces the real one.
void Use(std::string path);

} // namespace DataFolder
