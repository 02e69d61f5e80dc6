#pragma once

#include <string>

namespace HttpStatus {

/// The error text of a status, such as "HTTP 404 Not Found". The server's own wording isn't used: players may
/// get to see this.
std::string Describe(int status);

} // namespace HttpStatus
