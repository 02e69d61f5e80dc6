#pragma once

#include "engine/core/Callback.h"
#include "models/social/GuildTreasury.h"

/// A currency of the guild's treasury, to be shared out among members, and who hears what is left.
struct GuildTreasuryViewData {
    CurrencyAmount currency;
    Callback<const GuildTreasury&> onUpdate;
};
