/*
 * Replaces any payload that isn't an object with an empty object.
 */
#include "app/util/TokenClaims.h"

#include "app/util/JsonUtil.h"

Json TokenClaims::DecodePayload(std::string_view token) {
    const Json claims = JsonUtil::DecodeTokenPayload(token);
    return claims.IsObject() ? claims : Json::Object();
}
