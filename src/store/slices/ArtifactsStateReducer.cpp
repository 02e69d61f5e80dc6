#include "store/slices/ArtifactsStateReducer.h"

#include "app/util/CommonExtensions.h"
#include "models/economy/RewardBundle.h"
#include "models/economy/UserBattlePassesData.h"
#include "store/GameServerAPI.h"

SLICE(ArtifactsStateReducer, GetArtifacts);

using Value = ArtifactsStateReducer::Value;

static ArtifactItem MakeItem(const RewardItemInfo& info) {
    return {.id = info.id, .amount = info.amount};
}

/// Counts what was won on top of what the player has.
static Value Add(const Value& old, const std::vector<RewardInfo>& rewards) {
    std::shared_ptr<ArtifactsData> next;
    for (const auto& [type, info] : rewards) {
        if (type != RewardItemType::artifact) continue;
        if (!next) next = std::make_shared<ArtifactsData>(*old);
        const auto owned = std::ranges::find(next->items, info.id, &ArtifactItem::id);
        if (owned == next->items.end()) {
            next->items.push_back(MakeItem(info));
        } else {
            owned->amount += info.amount;
        }
    }
    return next ? next : old;
}

/// The day's uses are counted by an upgrade's old artifact, and by a recharge's new one.
static Value TakeImproved(const Value& old, const StoreAction& action) {
    const auto item = JsonRecord::Read<ArtifactItem>(action.answer["artifact"]);
    if (!item) return old;
    const auto next = std::make_shared<ArtifactsData>(*old);
    const auto known = std::ranges::find(next->items, item->id, &ArtifactItem::id);
    const bool isKnown = known != next->items.end();
    if (action.Is(StoreActionType::Artifact_Recharge)) {
        if (!isKnown) return old;
        known->rechargeable = item->rechargeable;
        known->todayUsed = item->todayUsed;
        known->todayUseCap = item->todayUseCap;
    } else {
        ArtifactItem upgraded = *item;
        if (isKnown) {
            upgraded.todayUsed = known->todayUsed;
            upgraded.todayUseCap = known->todayUseCap;
        }
        CommonExtensions::Upsert(next->items, upgraded, &ArtifactItem::id);
    }
    next->updatedAt = Date::Now();
    return next;
}

/// Answers that list artifacts tell all about each, those that list rewards only how many there are.
static Value TakeRewards(const Value& old, const Json& answer) {
    std::vector<ArtifactItem> items;
    if (answer["artifacts"].Count() > 0) {
        items = JsonRecord::Read<std::vector<ArtifactItem>>(answer["artifacts"]).value_or(items);
    } else {
        for (const Json& line : answer["rewards"].Items()) {
            const auto reward = JsonRecord::Read<RewardItem>(line);
            if (!reward || reward->itemType != RewardItemType::artifact) continue;
            const ArtifactItem* owned = old->Get(reward->itemID);
            items.push_back(owned ? *owned : ArtifactItem{.id = reward->itemID});
            items.back().amount = reward->amount;
        }
    }
    if (items.empty()) return old;
    const auto next = std::make_shared<ArtifactsData>(*old);
    for (const ArtifactItem& item : items) CommonExtensions::Upsert(next->items, item, &ArtifactItem::id);
    return next;
}

ArtifactsStateReducer::Value ArtifactsStateReducer::Next(const Value& old, StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Artifact_GetList: {
        const auto next = Parse(action.answer);
        if (!next) return old;
        next->updatedAt = Date::Now();
        return next;
    }
    case StoreActionType::Artifact_Upgrade:
    case StoreActionType::Artifact_Recharge:
        return TakeImproved(old, action);
    case StoreActionType::SpinWheel:
        if (const auto won = JsonRecord::Read<RewardInfo>(action.answer["slot"])) return Add(old, {*won});
        return old;
    case StoreActionType::BattlePass_Claim: {
        const auto passes = GameServerAPI::Store()->GetBattlePass(); // as it was before the claim
        const UserBattlePass* pass = passes->GetPass(action.Get<BattlePassType>("type"));
        const BattlePassMilestone* milestone = pass ? pass->GetMilestone(action.Get<int>("index")) : nullptr;
        return milestone ? Add(old, milestone->rewards) : old;
    }
    default:
        return TakeRewards(old, action.answer);
    }
}
