#pragma once

#include "models/battle/MorvaleCampaignData.h"
#include "store/slices/SliceReducer.h"

/// The worlds of the adventure mode. No action changes this slice; it is only restored from its saved copy.
class MorvaleCampaignStateReducer final
    : public SliceReducer<MorvaleCampaignStateReducer, MorvaleCampaignData> {
public:
    static constexpr const char* key = "-morvaleCampaignState";

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
