/*
 * Sends the prepared start command, waits for the reply that confirms the queue, and then polls
 * every 5 seconds for the start of the battle. Abort only sets a flag, which OnTick acts on once
 * isQueued is true, so a cancel that comes too early is kept rather than lost. OnReply moves
 * isQueued and ends the state when the queue was left.
 */
#include "matchmaking/states/PvPLobbyMatchMakingState.h"

#include "battle/net/BattleRequestFactory.h"
#include "matchmaking/MatchModes.h"

void PvPLobbyMatchMakingState::OnEnter() {
    BattleLinkState::OnEnter();
    isQueued = false;
    isAbortMatchRequest = false;
}

bool PvPLobbyMatchMakingState::Abort() {
    isAbortMatchRequest = true; // sent once the player is in the queue
    return true;
}

bool PvPLobbyMatchMakingState::Accepts(RemotePlayerState playerState) const {
    return playerState == RemotePlayerState::BattleingPvP ||
           playerState == RemotePlayerState::BattleingSandbox;
}

void PvPLobbyMatchMakingState::OnLinkReady() {
    if (sharedData->jStartGameData) Send(*sharedData->jStartGameData);
}

MatchMakingStateType PvPLobbyMatchMakingState::OnTick() {
    if (!isQueued) return stateType;
    constexpr int pollPeriodMs = 5000;
    if (!isAbortMatchRequest) return Poll(pollPeriodMs);
    isAbortMatchRequest = false;
    // Stops the polling until the server has answered the dequeue command.
    isQueued = false;
    const MatchMode& mode = MatchMode::Get(sharedData->requestingMatch->matchMode);
    Send(BattleRequestFactory::ClientInput(mode.dequeueCommand));
    return stateType;
}

MatchMakingStateType PvPLobbyMatchMakingState::OnReply(const BattleJsonResponse& reply) {
    const bool isQueueReply = reply.Is(BattleRequestType::start_game);
    const bool isDequeueReply = reply.Is(BattleRequestType::matchmaking_dequeue);
    const bool hasLeftQueue = isDequeueReply && reply.succeeded;
    if (hasLeftQueue || reply.Is(BattleServerMessageType::connection_terminated))
        return MatchMakingStateType::None;
    if (isQueueReply && !reply.succeeded) return DisconnectAndFail(MatchFailure::ServerBusy);
    if (isQueueReply || isDequeueReply) { // if leaving was refused, the player still waits for the battle
        // After a refused dequeue the abort flag is already cleared, so the player has to cancel
        // again for another attempt.
        isQueued = true;
        StartPolling();
    }
    return BattleLinkState::OnReply(reply);
}

MatchMakingStateType PvPLobbyMatchMakingState::OnMyStates(const MyStatesData& mine) {
    return CheckBattleStart(mine, "pvp", MatchFailure::ServerBusy);
}
