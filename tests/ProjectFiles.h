#pragma once

#include <string>

/// Return the full path of a file in the project, or in the build folder. Only ProjectFiles.cpp is compiled
/// with these folders' paths, so all other files compile to the same result in every checkout.
std::string ProjectFile(const std::string& path);
std::string BuildFile(const std::string& path);
