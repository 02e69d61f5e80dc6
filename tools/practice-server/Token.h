#pragma once

#include "Http.h"

/// Tokens as the real services give them out: three Base64url parts with the claims in the middle. They are
/// signed, so that a wrong one is told from a right one, but with a key that anybody may know.
namespace Token {

std::string Make(std::string_view kind, json::object claims, long seconds);

/// The claims of a token of this kind; refuses one that is wrong or has expired.
json::object Verify(std::string_view kind, std::string_view token);

/// The token in the request's "Authorization" header.
std::string Bearer(const Request& request);

/// The client id of the player whose game token came with the request.
std::string Player(const Request& request);

} // namespace Token
