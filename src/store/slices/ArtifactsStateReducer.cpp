#include "store/slices/ArtifactsStateReducer.h"

#include "app/util/CommonExtensions.h"
#include "app/util/JsonUtil.h"
#include "models/economy/RewardBundle.h"
#include "models/economy/UserBattlePassesData.h"
#include "store/GameServerAPI.h"

SLICE(ArtifactsStateReducer, GetArtifacts);

using Value = ArtifactsStateReducer::Value;

/// Adds won artifacts to those that the player has.
static Value AddRewards(const Value& old, const std::vector<RewardInfo>& rewards) {
    std::shared_ptr<ArtifactsData> next;
    for (const auto& [type, info] : rewards) {
        if (type != RewardItemType::artifact) continue;
        if (!next) next = std::make_shared<ArtifactsData>(*old);
        const auto owned = std::ranges::find(next->items, info.id, &ArtifactItem::id);
        if (owned == next->items.end()) {
            next->items.push_back({.id = info.id, .amount = info.amount});
        } else {
            owned->amount += info.amount;
        }
    }
    return next ? next : old;
}

/// Stores the artifact from the answer. An upgrade doesn't change how often it was used today, and a recharge
/// changes only that.
static Value ReplaceArtifact(const Value& old, const StoreAction& action) {
    const Json& sent = action.answer["artifact"];
    const ArtifactItem* known = old->Get(JsonUtil::GetString(sent, "id"));
    const auto received = ReadUpdated(known, sent); // with the known values of fields that weren't sent
    if (!received || received->id.empty()) return old;
    ArtifactItem item = *received;
    if (action.Is(StoreActionType::Artifact_Recharge)) {
        if (!known) return old;
        item = *known;
        item.rechargeable = received->rechargeable;
        item.todayUsed = JsonUtil::GetInt(sent, "todayUsed"); // 0 if it wasn't sent, not the known number
        item.todayUseCap = received->todayUseCap;
    } else if (known) {
        item.todayUsed = known->todayUsed;
        item.todayUseCap = known->todayUseCap;
        // The known fee was for the previous level. The highest level has none.
        if (sent["upgradeFee"].IsNone()) item.upgradeFee.reset();
    }
    const auto next = std::make_shared<ArtifactsData>(*old);
    CommonExtensions::Upsert(next->items, item, &ArtifactItem::id);
    next->updatedAt = Date::Now();
    return next;
}

/// Reads the artifacts in any answer. "artifacts" contains their details, and "rewards" only the new amounts.
static std::vector<ArtifactItem> ReadArtifacts(const ArtifactsData& old, const Json& answer) {
    std::vector<ArtifactItem> items;
    if (answer["artifacts"].Count() > 0) {
        for (const Json& line : answer["artifacts"].Items()) {
            const auto item = ReadUpdated(old.Get(JsonUtil::GetString(line, "id")), line);
            if (item && !item->id.empty()) items.push_back(*item);
        }
    } else {
        for (const Json& line : answer["rewards"].Items()) {
            const auto reward = JsonRecord::Read<RewardItem>(line);
            if (!reward || reward->itemType != RewardItemType::artifact) continue;
            const ArtifactItem* owned = old.Get(reward->itemID);
            ArtifactItem item = owned ? *owned : ArtifactItem{.id = reward->itemID};
            item.amount = reward->amount; // the new total, not what was won
            items.push_back(std::move(item));
        }
    }
    return items;
}

static Value TakeArtifacts(const Value& old, const Json& answer) {
    const std::vector<ArtifactItem> items = ReadArtifacts(*old, answer);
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
        action.needsReread = action.answer["artifact"].IsNone();
        return ReplaceArtifact(old, action);
    case StoreActionType::SpinWheel: {
        const auto won = JsonRecord::Read<RewardInfo>(action.answer["slot"]);
        return won ? AddRewards(old, {*won}) : old;
    }
    case StoreActionType::BattlePass_Claim: {
        const auto passes = GameServerAPI::Store()->GetBattlePass(); // still from before the claim
        const UserBattlePass* pass = passes->GetPass(action.Get<BattlePassType>("type"));
        const BattlePassMilestone* milestone = pass ? pass->GetMilestone(action.Get<int>("index")) : nullptr;
        return milestone ? AddRewards(old, milestone->rewards) : old;
    }
    default:
        return TakeArtifacts(old, action.answer);
    }
}
