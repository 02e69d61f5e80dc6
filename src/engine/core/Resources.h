#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The files that come with the client, by paths such as "views/NewUI/Shop.xml". They lie in one or more
/// folders; a later folder hides an earlier one's file of the same path. Nothing outside them can be read.
namespace Resources {

void AddFolder(std::string folder);
void ClearFolders();

/// The whole content, or none when there is no such file.
std::optional<std::string> Read(std::string_view path);

/// Where the file lies on disk, for libraries that want to open it themselves; empty when there is none.
std::string Locate(std::string_view path);

/// The paths of all files below a folder, sorted, each once.
std::vector<std::string> List(std::string_view folder);

} // namespace Resources
