#pragma once

#include "Http.h"

/// Tokens in the format of the real services: three Base64url parts with the claims in the middle. They are
/// signed, so that invalid ones are rejected, but the key isn't secret.
namespace Token {

std::string Make(std::string_view kind, json::object claims, long seconds);

/// Returns the claims of a token. Throws if it is invalid, expired or of another kind.
json::object Verify(std::string_view kind, std::string_view token);

/// Returns the token in the request's "Authorization" header.
std::string Bearer(const Request& request);

/// Returns the client id in the request's game token. Throws if the token isn't valid.
std::string Player(const Request& request);

} // namespace Token
