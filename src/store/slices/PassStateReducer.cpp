/*
 * Keeps the season's battle passes in step with the server and buys the free pass. Next replaces
 * the passes with a loaded answer, or edits a copy of the old ones after a purchase, a claim or a
 * new highest tier. AutoBuyNormal only dispatches the purchase; Buy then marks the pass as owned
 * when the answer is reduced, and a reload of the passes follows.
 */
#include "store/slices/PassStateReducer.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "localization/LocText.h"
#include "models/economy/SeasonInfo.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"

SLICE(PassStateReducer, GetBattlePass);

// The pointer leads into `passes.items`, so it is valid only while that list isn't resized. Null
// if the list holds no pass of this type.
static UserBattlePass* FindPass(UserBattlePassesData& passes, BattlePassType type) {
    const auto pass = std::ranges::find(passes.items, type, &UserBattlePass::type);
    return pass == passes.items.end() ? nullptr : &*pass;
}

static bool Buy(UserBattlePassesData& passes, const StoreAction& action) {
    const auto type = action.Get<BattlePassType>("type");
    UserBattlePass* bought = FindPass(passes, type);
    if (!bought) return false;
    bought->owned = true;
    if (type != BattlePassType::premium) return true;
    // The premium pass includes the rewards of the free one, so those count as claimed.
    UserBattlePass* normal = FindPass(passes, BattlePassType::normal);
    if (normal) {
        for (BattlePassMilestone& milestone : normal->milestones) milestone.claimed = true;
    }
    return true;
}

static bool Claim(UserBattlePassesData& passes, const StoreAction& action) {
    UserBattlePass* pass = FindPass(passes, action.Get<BattlePassType>("type"));
    if (!pass) return false;
    // The milestone is found by its own index field, not by its position in the list.
    const auto milestone =
        std::ranges::find(pass->milestones, action.Get<int>("index"), &BattlePassMilestone::index);
    if (milestone == pass->milestones.end()) return false;
    milestone->claimed = true;
    return true;
}

PassStateReducer::Value PassStateReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<UserBattlePassesData> next;
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::BattlePass_Get:
        next = Parse(action.answer);
        // The score also has a request of its own, and some servers don't repeat it here.
        if (next && action.answer["highestScore"].IsNone()) next->highestScore = old->highestScore;
        if (next && action.answer["highestTier"].IsNone()) next->highestTier = old->highestTier;
        break;
    case StoreActionType::GetUserHighestTier:
        // Without a numeric score the answer is ignored, and the known score and tier both stay.
        if (!action.answer["score"].IsNumber()) return old;
        next = std::make_shared<UserBattlePassesData>(*old);
        next->highestScore = static_cast<int>(action.answer["score"].Integer());
        next->highestTier = action.answer["tier"].Text();
        break;
    case StoreActionType::BattlePass_Buy:
    case StoreActionType::BattlePass_Claim: {
        // Both functions edit a copy, since the old value is shared and const. If they find no
        // matching pass or milestone, the copy is dropped and `old` is returned.
        const auto change = action.Is(StoreActionType::BattlePass_Buy) ? &Buy : &Claim;
        next = std::make_shared<UserBattlePassesData>(*old);
        const bool hasChanged = change(*next, action);
        if (!hasChanged) return old;
        break;
    }
    default:
        return old;
    }
    // Null here only if the answer with the passes couldn't be read.
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}

void PassStateReducer::AutoBuyNormal() {
    // Shared by all calls, so that several screens can't buy the pass twice while the first
    // request is still running.
    static bool buyingNormal = false;
    const auto state = GameServerAPI::Store();
    const UserBattlePass* normal = state->GetBattlePass()->GetPass(BattlePassType::normal);
    const bool canBuy = normal && !normal->owned && state->GetSeason()->IsRunning();
    if (buyingNormal || !canBuy) return;
    buyingNormal = true;
    const auto onBought = [](const ActionPtr& action) {
        // Cleared after a failure too, so that a later call can try again.
        buyingNormal = false;
        if (!action->error) {
            GameServerAPI::Dispatch(StoreActions::BattlePass_Get());
        } else if (!action->isOfEarlierPlayer) {
            SignalHub::Emit(NoticeSignal{ErrorText(*action->error)});
        }
    };
    const std::string noRedeemCode;
    GameServerAPI::Dispatch(StoreActions::BattlePass_Buy(BattlePassType::normal, noRedeemCode), onBought);
}
