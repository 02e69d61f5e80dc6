#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Whole files on disk, by path. What the client keeps for itself lies below the DataFolder. Files and
/// folders made here belong to the player alone (modes 0600 and 0700), since tokens are among them.
namespace Files {

/// The whole content, or none when there is no such file or it can't be read.
std::optional<std::string> Read(const std::string& path);
bool Exists(const std::string& path);

/// Makes the folder and those around it. False when there is none then.
bool MakeFolder(const std::string& folder);

/// Replaces the file and makes its folder when needed. Whenever the program or the device stops, the old or
/// the new content is there, whole. False, after a log line, when that fails.
bool Write(const std::string& path, std::string_view content);

/// The same on a thread of its own, for what is saved while the game runs: no frame waits for the disk. All
/// operations here already see the new content.
void WriteAsync(const std::string& path, std::string content);

/// True when there is no such file any more.
bool Delete(const std::string& path);

/// The sorted names of a folder's files that match a pattern such as "*.json".
std::vector<std::string> List(const std::string& folder, const std::string& pattern = "*");

} // namespace Files
