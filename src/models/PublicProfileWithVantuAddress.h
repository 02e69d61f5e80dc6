#pragma once

#include "engine/data/Json.h"

#include <optional>
#include <string>

/// The account behind a wallet.
struct PublicProfileWithVantuAddress {
    std::string accountId;
    std::string name;
    std::string vantuAddress;

    /// From the answer of the query service about that address; none when nobody has it.
    static std::optional<PublicProfileWithVantuAddress> FromJson(const Json& answer,
                                                                 const std::string& vantuAddress);
};
