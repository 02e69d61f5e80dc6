/*
 * Declares the quest slice, which is reset for another player and restored after a restart.
 */
#pragma once

#include "models/economy/QuestsData.h"
#include "store/slices/SliceReducer.h"

/// The player's quests.
class QuestReducer final : public SliceReducer<QuestReducer, QuestsData> {
public:
    static constexpr const char* key = "-quest.json";

private:
    Value Next(const Value& old, StoreAction& action) override;
};
