#include "matchmaking/states/ConnectedMatchMakingState.h"

#include "config/AppFlags.h"
#include "matchmaking/MatchModes.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/MyStatesData.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"

#include <algorithm>
#include <limits>

namespace {

/// How the client continues if the server reports `state` for the player.
struct Resumption {
    MMState state;
    const char* status; ///< for statistics
    RemotePlayerState playerState;
    MatchMakingStateType next;
    ActionPtr (*withdraw)() = nullptr;
};

using enum RemotePlayerState;
using State = MatchMakingStateType;

constexpr Resumption resumptions[] = {
    {MMState::Queued, "queued:pvp", BattleingPvP, State::PvPExiting},
    {MMState::Challenging, "challenging", Challengeing, State::None, &StoreActions::CancelChallenge},
    {MMState::Challenged, "challenged", Challenged, State::None, &RejectChallenge},
    {MMState::InGamePvP, "ingame:pvp", BattleingPvP, State::JoinGame},
    {MMState::InGamePvE, "ingame:pve", BattleingPvE, State::JoinGame},
    {MMState::InGameTower, "ingame:tower", BattleingTower, State::JoinGame},
    {MMState::InGameBracket, "ingame:bracket", BattleingBracket, State::JoinGame},
    {MMState::Viewing, "viewing", WatchingPvP, State::RequestingWatchFriendPvP},
};

} // namespace

void ConnectedMatchMakingState::OnEnter() {
    sharedData->ResetMatchData();
    StartPolling();
}

MatchMakingStateType ConnectedMatchMakingState::Tick() {
    // Even if the request was refused, the next check shows what the player is doing.
    if (sharedData->PopActionResult(StoreActionType::DeleteTicketAssignment)) return State::None;

    // The first Poll sends a request whatever the period is. Another one would follow only after weeks.
    constexpr int longestPeriod = std::numeric_limits<int>::max();
    const State next = Poll(longestPeriod);
    if (next == State::Error) sharedData->TickRetryCheckMyStates();
    return next;
}

MatchMakingStateType ConnectedMatchMakingState::OnMyStates(const MyStatesData& mine) {
    if (mine.state == MMState::Idle) return BecomeIdle();
    if (mine.state == MMState::Queuing) return LeaveQueue(mine.mode);

    const auto* found = std::ranges::find(resumptions, mine.state, &Resumption::state);
    if (found == std::end(resumptions)) return State::Waiting;
    sharedData->CountResumption(); // from the second time on, the next check is delayed
    const auto* mode = MatchMode::FindWithoutQueue(mine.mode);
    if (mode && mine.state == MMState::Queued) {
        Track("init", "queued:" + mine.mode);
        return GoToBattleServer(*mode, mine.connection);
    }
    Track("init", found->status);
    // Servers may report a tower battle as PvE; only the mode tells them apart.
    const bool isInBattle = found->next == State::JoinGame;
    sharedData->myRemotePlayerState = mode && isInBattle ? mode->playerState : found->playerState;
    sharedData->connectionIp = mine.connection;
    sharedData->jStartGameData.reset();
    if (found->withdraw) sharedData->EnqueueAction(found->withdraw());
    return found->next;
}

MatchMakingStateType ConnectedMatchMakingState::LeaveQueue(const std::string& mode) {
    const bool isPvE = mode == "pve";
    sharedData->myRemotePlayerState = Queueing;
    Track("init", isPvE ? "queuing:pve" : "queuing:pvp");
    if (isPvE) return Fail(MatchFailure::PvEQueuing);
    sharedData->CountResumption();
    sharedData->EnqueueAction(StoreActions::DeleteTicketAssignment(mode));
    return stateType; // until the request is answered
}

MatchMakingStateType ConnectedMatchMakingState::BecomeIdle() {
    const auto profile = LocalPlayerProfile::Instance();
    sharedData->ResetRetryCheckMyStates();
    AppFlags::LowNetworkDetected = false; // the lost connection belonged to a finished battle
    const bool isBanned = profile->IsDeviceBanned();
    if (isBanned) sharedData->bannedExpireUnixTimeS = profile->GetHeaderData().deviceBanSecExpired;
    sharedData->myRemotePlayerState = isBanned ? Banned : Idle;
    return isBanned ? State::Banned : State::Idle;
}
