#pragma once

#include "models/battle/MorvaleCampaignData.h"
#include "store/slices/SliceReducer.h"

/// The stars that the player has won in the adventure mode
class MorvaleBestScoreStateReducer final
    : public SliceReducer<MorvaleBestScoreStateReducer, MorvaleBestScoreData> {
public:
    static constexpr const char* key = "-morvaleBestScoreState";
    static constexpr bool isRestored = false;

private:
    Value Next(const Value& old, StoreAction& action) override;
};
