/*
 * Closes the link to the battle server and holds back the change to Connected until nothing of the
 * last run is pending. Tick repeats its checks in each frame, because the delay, the queued
 * actions and the connection can finish in any order.
 */
#include "matchmaking/states/NoneMatchMakingState.h"

#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Clock.h"
#include "matchmaking/BattleEntry.h"
#include "ui/framework/BaseUIView.h"

MatchMakingStateType NoneMatchMakingState::Tick() {
    if (sharedData->delayCheckMyStates > 0) sharedData->delayCheckMyStates -= Clock::Delta();

    // Disconnect the battle server first. The next state, Connected, is about the matchmaking service.
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    const BaseUIView* owner = BattleEntry::connectionOwner;
    const bool isConnectionOwned = owner && owner->IsActive();
    // While an active view owns the connection it stays open, and this state goes on waiting.
    if (!connector->IsTerminated() && !isConnectionOwned) connector->Disconnect();

    const bool mustWait = sharedData->delayCheckMyStates > 0 || !sharedData->pendingActions.empty();
    if (mustWait || !connector->IsTerminated()) return stateType;
    sharedData->activeActions.clear();
    connector->Flush();
    return MatchMakingStateType::Connected;
}
