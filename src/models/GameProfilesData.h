#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"
#include "models/GameProfile.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>

/// The public profiles of the player and of all others loaded so far.
class GameProfilesData : public ResponseData {
public:
    using Profile = std::shared_ptr<const GameProfile>;

    /// Skips profiles without a valid id, and removes tags from names. Null if the response can't be read.
    static std::shared_ptr<GameProfilesData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "GameProfilesData"; }

    /// Profiles by player id, in lower case.
    OrderedMap<std::string, Profile> entries;

    // Null if the profile isn't known.
    Profile Get(const std::string& id) const;
    /// Finds a profile by the address of either of the player's wallets.
    Profile FindByActiveAddress(const std::string& address) const;

    /// Adds the profiles that only `old` has.
    void MergeOld(const GameProfilesData& old);
};
