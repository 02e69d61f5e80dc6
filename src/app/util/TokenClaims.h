#pragma once

#include "engine/data/Json.h"

#include <string_view>

/// Reads tokens that servers have issued. Only the servers check their signatures.
namespace TokenClaims {

/// Returns the claims by name, such as "id" or "vantuAddress"; an empty object if the text isn't a token.
Json DecodePayload(std::string_view token);

} // namespace TokenClaims
