/*
 * Decides whether the battle pass is on offer, from the remote configuration and the account mode,
 * and picks the requests that its screens need. The requests are only created here; the caller has
 * to dispatch them.
 */
#include "economy/pass/BattlePass.h"

#include "models/economy/SeasonInfo.h"
#include "models/economy/UserBattlePassesData.h"
#include "models/modes/TiersConfigData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "store/config/RemoteConfigRoot.h"

bool BattlePass::IsEnabled() {
    return RemoteConfigRoot::Current().common.battlePass && AccountMode::IsWeb3Mode();
}

bool BattlePass::IsPremiumEnabled() {
    return RemoteConfigRoot::Current().battlePass.premiumEnable;
}

std::vector<ActionPtr> BattlePass::GetLoadActions() {
    const auto state = GameServerAPI::Store();
    std::vector<ActionPtr> actions;
    // If the season is over, load the next one, and with it the new passes.
    const bool isOver = !state->GetSeason()->IsRunning();
    if (isOver) actions.push_back(StoreActions::GetSeason());
    // A season that isn't running forces this request even if the passes don't count as outdated,
    // because they belong to the season being replaced.
    if (isOver || state->GetBattlePass()->IsOutdated()) actions.push_back(StoreActions::BattlePass_Get());
    if (state->GetTiersConfig()->IsOutdated()) actions.push_back(StoreActions::GetTiersConfig());
    // The highest tier has no check for its age, so the returned list is never empty.
    actions.push_back(StoreActions::GetUserHighestTier());
    return actions;
}
