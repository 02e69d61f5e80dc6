#pragma once

#include "engine/data/Json.h"

#include <string_view>

/// Reads servers' tokens. Signatures aren't checked here, but by the servers.
namespace TokenClaims {

/// Returns the claims by name, such as "id" or "vantuAddress"; an empty object if the text isn't a token.
Json DecodePayload(std::string_view token);

} // namespace TokenClaims
