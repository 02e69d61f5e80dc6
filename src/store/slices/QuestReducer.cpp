/*
 * Replaces the quests with a loaded list, or marks the claimed ones in a copy.
 */
#include "store/slices/QuestReducer.h"

SLICE(QuestReducer, GetQuests);

QuestReducer::Value QuestReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<QuestsData> next;
    if (action.Is(StoreActionType::Quest_GetList)) {
        next = Parse(action.answer);
    } else if (action.Is(StoreActionType::Quest_Claim)) {
        next = std::make_shared<QuestsData>(*old);
        for (const int id : action.Get<std::vector<int>>("config_ids")) {
            const auto quest = std::ranges::find(next->items, id, &QuestItem::configID);
            // Ids that aren't in the list are skipped.
            if (quest == next->items.end()) continue;
            quest->isClaimed = true;
            // The premium reward counts as claimed only if premium is activated.
            if (next->isPremiumActivated) quest->isPremiumClaimed = true;
        }
    }
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
