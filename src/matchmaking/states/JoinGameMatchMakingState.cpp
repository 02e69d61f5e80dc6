/*
 * Sends the prepared start command once the link is ready, or asks for the running battle again if
 * there is none. While it waits for replies, it also polls the player's state every 7.5 seconds.
 * OnEntered reports the battle from sharedData->battleGameInfo, which has to be set by then, and
 * leads to Ready. The statistics get their mode from myRemotePlayerState, so that has to be set
 * before this state reports anything.
 */
#include "matchmaking/states/JoinGameMatchMakingState.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

bool JoinGameMatchMakingState::Accepts(RemotePlayerState playerState) const {
    return playerState != RemotePlayerState::WatchingPvP;
}

void JoinGameMatchMakingState::OnLinkReady() {
    if (sharedData->jStartGameData) {
        Send(*sharedData->jStartGameData);
    } else {
        RequestBattleAgain();
    }
}

MatchMakingStateType JoinGameMatchMakingState::OnReply(const BattleJsonResponse& reply) {
    // Only counts the failure; the base class still decides what it means for the state.
    if (reply.Is(BattleRequestType::get_game_info) && !reply.succeeded) TrackMode("join:noinfo");
    return BattleLinkState::OnReply(reply);
}

MatchMakingStateType JoinGameMatchMakingState::OnMyStates(const MyStatesData& mine) {
    return CheckBattleStart(mine, GetMode(), MatchFailure::BattleTimeout);
}

MatchMakingStateType JoinGameMatchMakingState::OnConnectionClosed() {
    TrackMode("join:error");
    return Fail(MatchFailure::Terminated);
}

MatchMakingStateType JoinGameMatchMakingState::OnEntered() {
    const std::string mode = GetJoinedMode();
    // An empty mode skips this step report, but the BattleStart event below is still sent, with
    // "unknown" as its mode.
    if (!mode.empty()) Track(mode, "join:ok");

    const BattleGameInfo& battle = *sharedData->battleGameInfo;
    const auto login = GameServerAPI::Store()->GetLoginData();
    const bool isFirst = login->IsMe(battle.firstClientId);
    const bool isPlayer = isFirst || login->IsMe(battle.secondClientId);
    constexpr std::size_t teamSize = 3;
    const auto getFighter = [&](std::size_t position) -> std::optional<std::string> {
        // For the second player, position 1 is index 3 + 1 = 4; for the first player it is 1.
        const std::size_t index = isFirst ? position : teamSize + position; // the first team's come first
        // Someone who is neither of the two players has no own team, so all three fighters stay
        // empty. A list that is too short also gives nullopt instead of a read past its end.
        if (!isPlayer || index >= battle.fighters.size()) return std::nullopt;
        return battle.fighters[index].id;
    };
    AnalyticManager::AddTrackEvent(AnalyticsEvents::BattleStart(mode.empty() ? "unknown" : mode, battle.uuid,
                                                                getFighter(0), getFighter(1), getFighter(2)));
    return MatchMakingStateType::Ready;
}

std::string JoinGameMatchMakingState::GetMode() const {
    switch (sharedData->myRemotePlayerState) {
    case RemotePlayerState::BattleingPvE:
        return "pve";
    case RemotePlayerState::BattleingTower:
        return "tower";
    case RemotePlayerState::BattleingBracket:
        return "bracket";
    case RemotePlayerState::BattleingPvP: {
        const auto& request = sharedData->requestingMatch;
        // Without a request, for example when returning to a running battle, a challenge can't be
        // told from other PvP battles and counts as "pvp".
        const bool isChallenge = request && request->matchMode == MMRequest::MatchMode::Challenge;
        return isChallenge ? "challenge" : "pvp";
    }
    default:
        return "";
    }
}

std::string JoinGameMatchMakingState::GetJoinedMode() const {
    const std::string mode = GetMode();
    const auto& request = sharedData->requestingMatch;
    // Only "pvp" is split further. A challenge, "pve", "tower" or "bracket" passes through
    // unchanged, and so does the empty mode.
    if (mode != "pvp" || !request) return mode;
    // Failed attempts count as "pvp". Only battles that the player has joined are counted by their kind.
    switch (request->matchMode) {
    case MMRequest::MatchMode::Coliseum:
        return "coliseum";
    case MMRequest::MatchMode::UserTournament:
    case MMRequest::MatchMode::MiniTournament:
        return "tournament";
    default:
        return mode;
    }
}

void JoinGameMatchMakingState::TrackMode(const char* status) const {
    if (const std::string mode = GetMode(); !mode.empty()) Track(mode, status);
}
