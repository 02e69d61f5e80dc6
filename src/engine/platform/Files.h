#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Reads and writes whole files. The client keeps its own files in the DataFolder. Only the player can access
/// the files and folders created here (modes 0600 and 0700), since some contain tokens.
namespace Files {

/// Returns the whole content; nothing if there is no such file or it can't be read.
std::optional<std::string> Read(const std::string& path);
bool Exists(const std::string& path);

/// Creates the folder and its parents if necessary. Returns false if that fails.
bool MakeFolder(const std::string& folder);

/// Replaces the file, and creates its folder if necessary. Even if the program or the device stops meanwhile,
/// the file has either its old or its new content. If writing fails, logs that and returns false.
bool Write(const std::string& path, std::string_view content);

/// Like Write, but on another thread, so that no frame waits for the disk. The other functions here see the
/// new content at once.
void WriteAsync(const std::string& path, std::string content);

/// Returns true if the file doesn't exist any more.
bool Delete(const std::string& path);

/// Returns the sorted names of the files in a folder that match a pattern such as "*.json".
std::vector<std::string> List(const std::string& folder, const std::string& pattern = "*");

} // namespace Files
