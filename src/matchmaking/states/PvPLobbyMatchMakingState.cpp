#include "matchmaking/states/PvPLobbyMatchMakingState.h"

#include "battle/net/BattleRequestFactory.h"
#include "matchmaking/MatchModes.h"

void PvPLobbyMatchMakingState::OnEnter() {
    BattleLinkState::OnEnter();
    isQueued = isAbortMatchRequest = false;
}

bool PvPLobbyMatchMakingState::Abort() {
    isAbortMatchRequest = true; // said as soon as there is a queue to leave
    return true;
}

bool PvPLobbyMatchMakingState::Suits(RemotePlayerState playing) const {
    return playing == RemotePlayerState::BattleingPvP || playing == RemotePlayerState::BattleingSandbox;
}

void PvPLobbyMatchMakingState::OnLinkReady() {
    if (sharedData->jStartGameData) Send(*sharedData->jStartGameData);
}

MatchMakingStateType PvPLobbyMatchMakingState::OnTick() {
    if (!isQueued) return stateType;
    if (!std::exchange(isAbortMatchRequest, false)) return Poll(5000);
    isQueued = false;
    Send(BattleRequestFactory::ClientInput(
        MatchMode::Get(sharedData->requestingMatch->matchMode).dequeueWord));
    return stateType;
}

MatchMakingStateType PvPLobbyMatchMakingState::OnReply(const BattleJsonResponse& reply) {
    const bool isStart = reply.Is(BattleRequestType::start_game);
    const bool isEnd = reply.Is(BattleRequestType::matchmaking_dequeue);
    if (reply.Is(BattleServerMessageType::connection_terminated) || (isEnd && reply.succeeded))
        return MatchMakingStateType::None;
    if (isStart && !reply.succeeded) return Leave(MatchFailure::ServerBusy);
    if (isStart || isEnd) { // who may not leave any more still waits for the battle
        isQueued = true;
        StartPolling();
    }
    return BattleLinkState::OnReply(reply);
}

MatchMakingStateType PvPLobbyMatchMakingState::OnMyStates(const MyStatesData& mine) {
    return AwaitBattle(mine, "pvp", MatchFailure::ServerBusy);
}
