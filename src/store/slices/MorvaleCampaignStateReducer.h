#pragma once

#include "models/battle/MorvaleCampaignData.h"
#include "store/slices/SliceReducer.h"

/// Slice 8: the adventure. Only the stored one fills it.
class MorvaleCampaignStateReducer final
    : public SliceReducer<MorvaleCampaignStateReducer, MorvaleCampaignData> {
public:
    static constexpr const char* key = "-morvaleCampaignState";

private:
    Value Next(const Value& old, StoreAction&) override { return old; }
};
