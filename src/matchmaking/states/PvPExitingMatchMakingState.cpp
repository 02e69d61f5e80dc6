/*
 * Sends a dequeue command once the link is ready and polls every 5 seconds. Only the polled state
 * shows that the queue was left; OnReply ignores what the server replies.
 */
#include "matchmaking/states/PvPExitingMatchMakingState.h"

#include "battle/net/BattleRequestFactory.h"
#include "models/battle/MyStatesData.h"

bool PvPExitingMatchMakingState::Accepts(RemotePlayerState playerState) const {
    return playerState == RemotePlayerState::BattleingPvP;
}

void PvPExitingMatchMakingState::OnLinkReady() {
    Send(BattleRequestFactory::ClientInput("dequeue"));
}

MatchMakingStateType PvPExitingMatchMakingState::OnMyStates(const MyStatesData& mine) {
    return mine.state == MMState::Queued ? stateType : MatchMakingStateType::None; // which disconnects
}
