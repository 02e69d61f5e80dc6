#pragma once

#include "engine/data/Json.h"

#include <string_view>

/// What servers wrote into their tokens. The signature is theirs to check.
namespace TokenClaims {

/// The claims by their names, such as "id" or "vantuAddress"; an empty object when the text is no token.
Json DecodePayload(std::string_view token);

} // namespace TokenClaims
