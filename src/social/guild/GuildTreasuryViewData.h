#pragma once

#include "engine/core/Callback.h"
#include "models/social/GuildTreasury.h"

/// The data for ViewNames::GuildTreasury: the currency to share out. `onUpdate` gets the new balances.
struct GuildTreasuryViewData {
    CurrencyAmount currency;
    Callback<const GuildTreasury&> onUpdate;
};
