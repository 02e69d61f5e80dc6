#pragma once

#include "engine/core/Layout.h"

/// Reads a layout's file into an inactive object tree. If it is missing or faulty, logs the file, the line
/// and the cause, and returns null.
std::shared_ptr<const Layout> ReadLayout(std::string_view path);

/// Returns the paths of the layouts that a file includes with <use>.
std::vector<std::string> ListUsedLayouts(std::string_view path);
