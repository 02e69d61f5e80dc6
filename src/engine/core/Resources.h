#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The files that come with the client, by paths such as "views/NewUI/Shop.xml". They are in one or more
/// folders. If several folders have a file with the same path, the folder that was added last wins. No other
/// files can be read.
namespace Resources {

void AddFolder(std::string folder);
void ClearFolders();

/// Returns the whole content; nothing if there is no such file.
std::optional<std::string> Read(std::string_view path);

/// Returns where the file is on disk, for libraries that open it themselves; empty if there is no such file.
std::string Locate(std::string_view path);

/// Returns the paths of all files below a folder, sorted and without duplicates.
std::vector<std::string> List(std::string_view folder);

} // namespace Resources
