#include "matchmaking/states/JoinGameMatchMakingState.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

bool JoinGameMatchMakingState::Suits(RemotePlayerState playing) const {
    return playing != RemotePlayerState::WatchingPvP;
}

void JoinGameMatchMakingState::OnLinkReady() {
    sharedData->jStartGameData ? Send(*sharedData->jStartGameData) : AskAgain();
}

MatchMakingStateType JoinGameMatchMakingState::OnReply(const BattleJsonResponse& reply) {
    if (reply.Is(BattleRequestType::get_game_info) && !reply.succeeded) TrackMode("join:noinfo");
    return BattleLinkState::OnReply(reply);
}

MatchMakingStateType JoinGameMatchMakingState::OnMyStates(const MyStatesData& mine) {
    return AwaitBattle(mine, GetMode(), MatchFailure::BattleTimeout);
}

MatchMakingStateType JoinGameMatchMakingState::OnLineClosed() {
    TrackMode("join:error");
    return Fail(MatchFailure::Terminated);
}

MatchMakingStateType JoinGameMatchMakingState::OnEntered() {
    const std::string mode = GetMode(true);
    if (!mode.empty()) Track(mode, "join:ok");

    const BattleGameInfo& battle = *sharedData->battleGameInfo;
    const auto login = GameServerAPI::Store()->GetLoginData();
    const bool isFirst = login->IsMe(battle.firstClientId);
    const bool isPlayer = isFirst || login->IsMe(battle.secondClientId);
    const auto getFighter = [&](std::size_t position) -> std::optional<std::string> {
        const std::size_t place = isFirst ? position : position + 3;
        if (!isPlayer || place >= battle.fighters.size()) return std::nullopt;
        return battle.fighters[place].id;
    };
    AnalyticManager::AddTrackEvent(AnalyticsEvents::BattleStart(mode.empty() ? "unknown" : mode, battle.uuid,
                                                                getFighter(0), getFighter(1), getFighter(2)));
    return MatchMakingStateType::Ready;
}

std::string JoinGameMatchMakingState::GetMode(bool isJoined) const {
    switch (sharedData->myRemotePlayerState) {
    case RemotePlayerState::BattleingPvE:
        return "pve";
    case RemotePlayerState::BattleingTower:
        return "tower";
    case RemotePlayerState::BattleingBracket:
        return "bracket";
    case RemotePlayerState::BattleingPvP:
        break;
    default:
        return "";
    }
    using enum MMRequest::MatchMode;
    const auto& request = sharedData->requestingMatch;
    const MMRequest::MatchMode asked = request ? request->matchMode : PvP;
    if (asked == Challenge) return "challenge";
    if (isJoined && asked == Coliseum) return "coliseum";
    if (isJoined && (asked == UserTournament || asked == MiniTournament)) return "tournament";
    return "pvp";
}

void JoinGameMatchMakingState::TrackMode(const char* status) const {
    if (const std::string mode = GetMode(); !mode.empty()) Track(mode, status);
}
