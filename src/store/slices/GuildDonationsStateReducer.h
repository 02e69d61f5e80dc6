#pragma once

#include "models/economy/PlayerCurrencyCache.h"
#include "store/slices/SliceReducer.h"

/// What the members of the player's guild have donated and received today
class GuildDonationsStateReducer final
    : public SliceReducer<GuildDonationsStateReducer, PlayerCurrencyCache> {
public:
    static constexpr const char* key = "-guildDonationsState.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
