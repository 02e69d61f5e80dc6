#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"
#include "models/GameProfile.h"
#include "models/ResponseData.h"

#include <memory>
#include <string>

/// The public profiles of the player and of all others met so far.
class GameProfilesData : public ResponseData {
public:
    using Profile = std::shared_ptr<const GameProfile>;

    /// Leaves out profiles without a proper id, and tags from the names. None when the text can't be read.
    static std::shared_ptr<GameProfilesData> FromJson(const Json& answer);

    std::string_view GetName() const override { return "GameProfilesData"; }

    /// By the players' ids, in lower case.
    OrderedMap<std::string, Profile> entries;

    // None when the profile isn't known.
    Profile Get(const std::string& id) const;
    /// By either of the player's wallets.
    Profile FindByActiveAddress(const std::string& address) const;

    /// Adds the profiles that only the older value has.
    void MergeOld(const GameProfilesData& old);
};
