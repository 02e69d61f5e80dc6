#pragma once

#include "engine/core/Callback.h"
#include "models/social/GuildTreasury.h"

/// What ViewNames::GuildTreasury is opened with.
struct GuildTreasuryViewData {
    /// What the guild has of the currency that is to be shared out.
    CurrencyAmount currency;
    /// The treasury has changed.
    Callback<const GuildTreasury&> onUpdate = {};
};
