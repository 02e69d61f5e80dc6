/*
 * Waits for battleGameInfo to appear and then goes to JoinGame. After Abort it stays for up to 10
 * seconds, and a battle that arrives in this time is still joined.
 */
#include "matchmaking/states/RequestedMatchMakingState.h"

#include "engine/core/Clock.h"
#include "matchmaking/MatchModes.h"

void RequestedMatchMakingState::OnEnter() {
    using enum RemotePlayerState;
    const auto& request = sharedData->requestingMatch;
    const RemotePlayerState playerState = request ? MatchMode::Get(request->matchMode).playerState : Unknown;
    // JoinGame has no statistics mode for BattleingSandbox, but counts BattleingPvP.
    sharedData->myRemotePlayerState = playerState == BattleingSandbox ? BattleingPvP : playerState;
}

MatchMakingStateType RequestedMatchMakingState::Tick() {
    constexpr int patience = 10'000;
    if (!sharedData->requestingMatch && Clock::UtcMilliseconds() - lastAbortTimeMS > patience)
        return MatchMakingStateType::Connected;
    return sharedData->battleGameInfo ? MatchMakingStateType::JoinGame : stateType;
}

bool RequestedMatchMakingState::Abort() {
    if (!sharedData->requestingMatch) return false;
    lastAbortTimeMS = Clock::UtcMilliseconds();
    sharedData->requestingMatch.reset();
    return true;
}
