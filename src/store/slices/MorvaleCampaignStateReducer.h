#pragma once

#include "models/battle/MorvaleCampaignData.h"
#include "store/slices/SliceReducer.h"

/// The adventure. Only the stored one fills it.
class MorvaleCampaignStateReducer final
    : public SliceReducer<MorvaleCampaignStateReducer, MorvaleCampaignData> {
public:
    static constexpr const char* key = "-morvaleCampaignState";

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
