#pragma once

#include "Http.h"

#include <filesystem>

namespace Files {

/// A file below the folder, or the part of it that the request's "Range" asks for. Nothing outside the folder
/// is ever sent, whatever the path says and wherever links in the folder lead.
Response Send(const std::filesystem::path& folder, const std::string& path, const Request& request);

} // namespace Files
