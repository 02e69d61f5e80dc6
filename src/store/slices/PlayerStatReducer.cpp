/*
 * Replaces the player's stats with a readable answer, and after an upgrade takes the known stats
 * out of web2 mode without loading them again.
 */
#include "store/slices/PlayerStatReducer.h"

SLICE(PlayerStatReducer, GetPlayerStat);

PlayerStatReducer::Value PlayerStatReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<PlayerStatData> next;
    if (action.Is(StoreActionType::GetPlayerStats)) next = Parse(action.answer);
    if (action.Is(StoreActionType::Upgrade2Web3)) {
        next = std::make_shared<PlayerStatData>(*old);
        next->isWeb2Mode = false;
    }
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
