#pragma once

#include "engine/data/Json.h"

#include <optional>
#include <string>

/// The account that a wallet belongs to.
struct PublicProfileWithVantuAddress {
    std::string accountId;
    std::string name;
    std::string vantuAddress;

    /// Reads the query service's response about `vantuAddress`. Empty if no account has this address.
    static std::optional<PublicProfileWithVantuAddress> FromJson(const Json& answer,
                                                                 const std::string& vantuAddress);
};
