/*
 * Reads an account's id and name from a query's answer.
 */
#include "models/PublicProfileWithVantuAddress.h"

#include "app/util/JsonUtil.h"

std::optional<PublicProfileWithVantuAddress>
PublicProfileWithVantuAddress::FromJson(const Json& answer, const std::string& vantuAddress) {
    const Json& profile = answer["publicProfileWithVantuAddress"];
    if (!profile.IsObject()) return {};
    // The address is the one that the caller asked about; it isn't read from the answer.
    return PublicProfileWithVantuAddress{JsonUtil::GetString(profile, "accountId"),
                                         JsonUtil::GetString(profile, "name"), vantuAddress};
}
