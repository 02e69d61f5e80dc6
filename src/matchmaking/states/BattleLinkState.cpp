#include "matchmaking/states/BattleLinkState.h"

#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "engine/core/Clock.h"
#include "matchmaking/BattleEntry.h"
#include "matchmaking/MatchModes.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/battle/MyStatesData.h"
#include "store/GameServerAPI.h"

void BattleLinkState::OnEnter() {
    isSendStarted = false;
    replyDeadline = 0;
    ExpectAnswer();
    disconnectDelay = 2;
    if (sharedData->connectionIp.empty()) return; // the first tick tells
    const auto login = GameServerAPI::Store()->GetLoginData();
    BattleConnectorV2::Instance()->Initialize(sharedData->connectionIp, login->userId, login->gameToken);
}

MatchMakingStateType BattleLinkState::Tick() {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    if (sharedData->connectionIp.empty()) return Fail(MatchFailure::InvalidConnection);
    if (!Suits(sharedData->myRemotePlayerState)) return Fail(MatchFailure::InvalidPlayerState);
    if (connector->IsTerminated()) return OnLineClosed();
    if (replyDeadline > 0 && Clock::RealTime() > replyDeadline) return Leave(MatchFailure::ConnectFailed);
    if (!connector->IsAuthorized()) return stateType;

    if (!std::exchange(isSendStarted, true)) {
        StartPolling();
        OnLinkReady();
    } else if (const auto next = OnTick(); next != stateType) {
        return next;
    }
    while (const auto reply = connector->PopJsonBeforeBattle()) {
        if (reply->Is(BattleRequestType::authenticate) || reply->Is(BattleRequestType::ping)) continue;
        replyDeadline = 0;
        if (const auto next = OnReply(*reply); next != stateType) return next;
    }
    if (!sharedData->battleGameInfo) return stateType;

    using enum RemotePlayerState;
    const RemotePlayerState playing = sharedData->myRemotePlayerState;
    const bool isPvE = playing == BattleingPvE || playing == BattleingSandbox || playing == BattleingTower;
    switch (BattleEntry::TryEnter(*sharedData->battleGameInfo, isPvE, GetRequest())) {
    case BattleEntry::Step::Missed:
        OnMissedState();
        return stateType;
    case BattleEntry::Step::Broken:
        return Fail(MatchFailure::InvalidData);
    case BattleEntry::Step::Entered:
        return OnEntered();
    default:
        return stateType;
    }
}

std::optional<MMRequest> BattleLinkState::GetRequest() const {
    if (sharedData->requestingMatch) return sharedData->requestingMatch;
    const auto mode = MatchMode::FindPlayed(sharedData->myRemotePlayerState);
    if (!mode) return std::nullopt;
    return MMRequest{.matchMode = *mode, .stageID = sharedData->battleGameInfo->stageId};
}

MatchMakingStateType BattleLinkState::OnReply(const BattleJsonResponse& reply) {
    if (reply.Is(BattleServerMessageType::game_started)) Send(BattleRequestFactory::GetGameInfo());
    std::string& surrendered = LocalPlayerProfile::Instance()->surrenderedBattle;
    if (reply.Is(BattleRequestType::surrender)) {
        surrendered.clear(); // also when it was refused: then the battle goes on with him
        return MatchMakingStateType::None;
    }
    if (!reply.Is(BattleRequestType::get_game_info)) return stateType;
    if (!reply.succeeded) return Leave(MatchFailure::NoGameInfo);
    BattleGameInfo battle = BattleGameInfo::FromJson(reply.jData);
    if (!surrendered.empty() && battle.uuid == surrendered) {
        Send(BattleRequestFactory::Surrender()); // the server hasn't heard it
    } else {
        sharedData->battleGameInfo = std::move(battle);
    }
    return stateType;
}

void BattleLinkState::ExpectAnswer() {
    constexpr double patience = 15; // as for other requests
    if (replyDeadline == 0) replyDeadline = Clock::RealTime() + patience;
}

void BattleLinkState::Send(const BattleRequestMessage& request) {
    ExpectAnswer();
    BattleConnectorV2::Instance()->SendRequest(request);
}

void BattleLinkState::AskAgain() {
    ExpectAnswer();
    BattleEntry::AskAgain();
}

MatchMakingStateType BattleLinkState::Leave(MatchFailure why) {
    BattleConnectorV2::Instance()->Disconnect();
    return Fail(std::move(why));
}

MatchMakingStateType BattleLinkState::AwaitBattle(const MyStatesData& mine, const std::string& mode,
                                                  const MatchFailure::Known& whyInVain) {
    if (mine.state == MMState::Idle && --disconnectDelay <= 0) return Leave(whyInVain);
    if (mine.state >= MMState::InGamePvP && mine.state <= MMState::InGameBracket) {
        if (!mode.empty()) Track(mode, "join:forcelog");
        AskAgain();
    }
    return stateType;
}
