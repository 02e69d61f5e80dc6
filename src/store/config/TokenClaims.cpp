/*
 * Decodes the part between a token's first two dots as a JSON object, or returns an empty Json.
 */
#include "store/config/TokenClaims.h"

#include "engine/data/Base64.h"

namespace TokenClaims {

Json DecodePayload(std::string_view token) {
    // Without a dot, npos + 1 wraps around to 0, which is what the check for 0 below detects.
    const std::size_t begin = token.find('.') + 1;
    const std::size_t end = token.find('.', begin);
    if (begin == 0 || end == std::string_view::npos) return {};
    const Json claims = Json::Parse(Base64::Decode(token.substr(begin, end - begin)).value_or(""));
    return claims.IsObject() ? claims : Json();
}

} // namespace TokenClaims
