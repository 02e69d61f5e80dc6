#pragma once

#include "engine/core/Layout.h"

/// Reads a layout's file into a sleeping tree of objects. None, after an error that names the file, the line
/// and what was expected, when it is missing or faulty.
std::shared_ptr<const Layout> ReadLayout(std::string_view path);

/// The layouts that a file names with <use>.
std::vector<std::string> ListUsedLayouts(std::string_view path);
