#include "matchmaking/states/NoneMatchMakingState.h"

#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Clock.h"
#include "matchmaking/BattleEntry.h"
#include "ui/framework/BaseUIView.h"

MatchMakingStateType NoneMatchMakingState::Tick() {
    if (sharedData->delayCheckMyStates > 0) sharedData->delayCheckMyStates -= Clock::Delta();

    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    const BaseUIView* user = BattleEntry::ownLineUser;
    if (!connector->IsTerminated() && !(user && user->IsActive())) connector->Disconnect();

    if (sharedData->delayCheckMyStates > 0 || !sharedData->pendingActions.empty() ||
        !connector->IsTerminated())
        return stateType;
    sharedData->activeActions.clear();
    connector->Flush();
    return MatchMakingStateType::Connected;
}
