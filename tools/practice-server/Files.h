#pragma once

#include "Http.h"

#include <filesystem>

namespace Files {

/// Sends a file below the folder, or the part of it that the request's "Range" header asks for. Never sends
/// anything outside the folder, whatever the path contains and wherever symbolic links lead.
Response Send(const std::filesystem::path& folder, const std::string& path, const Request& request);

} // namespace Files
