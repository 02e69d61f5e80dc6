#pragma once

#include <string>

namespace HttpStatus {

/// Returns the error text for a status, such as "HTTP 404 Not Found". Doesn't use the server's own wording,
/// since players may see the text.
std::string Describe(int status);

} // namespace HttpStatus
