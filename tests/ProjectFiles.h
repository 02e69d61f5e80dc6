#pragma once

#include <string>

/// The full paths of files that tests read from the project or leave beside the build. Only ProjectFiles.cpp
/// knows where that is, so that all else compiles alike in every copy.
std::string ProjectFile(const std::string& path);
std::string BuildFile(const std::string& path);
