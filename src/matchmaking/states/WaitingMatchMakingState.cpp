/*
 * Polls through Poll(5000) and stays in this state while the reply says Waiting; a reply with a
 * different state leads to Connected.
 */
#include "matchmaking/states/WaitingMatchMakingState.h"

#include "models/battle/MyStatesData.h"

void WaitingMatchMakingState::OnEnter() {
    StartPollingLater();
    sharedData->ClearChallenge();
}

MatchMakingStateType WaitingMatchMakingState::Tick() {
    return Poll(5000);
}

MatchMakingStateType WaitingMatchMakingState::OnMyStates(const MyStatesData& mine) {
    return mine.state == MMState::Waiting ? stateType : MatchMakingStateType::Connected;
}
