/*
 * Takes the player from a server address to a running battle. OnEnter opens the connection, and
 * Tick first checks for reasons to fail, then waits for the authorization, and after that handles
 * replies until battleGameInfo is set and BattleEntry lets the player in. A return value equal to
 * stateType means staying in this state; anything else is passed up at once. Connecting and the
 * requests sent here share replyDeadline: Send and RequestBattleAgain start it, and a reply ends
 * it.
 */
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
    replyDeadline = 0; // StartReplyDeadline wouldn't replace that of the previous battle
    StartReplyDeadline();
    constexpr int idleReportsBeforeFailure = 2;
    disconnectDelay = idleReportsBeforeFailure;
    if (sharedData->connectionIp.empty()) return; // Tick reports the missing address
    const auto login = GameServerAPI::Store()->GetLoginData();
    BattleConnectorV2::Instance()->Initialize(sharedData->connectionIp, login->userId, login->gameToken);
}

MatchMakingStateType BattleLinkState::Tick() {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    if (sharedData->connectionIp.empty()) return Fail(MatchFailure::InvalidConnection);
    if (!Accepts(sharedData->myRemotePlayerState)) return Fail(MatchFailure::InvalidPlayerState);
    if (connector->IsTerminated()) return OnConnectionClosed();
    // Stands before the check of the authorization so that the deadline from OnEnter also ends a
    // connection attempt that gets no answer.
    if (replyDeadline > 0 && Clock::RealTime() > replyDeadline)
        return DisconnectAndFail(MatchFailure::ConnectFailed);
    if (!connector->IsAuthorized()) return stateType;

    if (!isSendStarted) {
        isSendStarted = true;
        StartPolling();
        OnLinkReady();
    } else {
        const MatchMakingStateType next = OnTick();
        if (next != stateType) return next;
    }
    const MatchMakingStateType next = HandleReplies();
    if (next != stateType) return next;
    if (!sharedData->battleGameInfo) return stateType;
    return TryEnterBattle();
}

MatchMakingStateType BattleLinkState::HandleReplies() {
    const Ref<BattleConnectorV2> connector = BattleConnectorV2::Instance();
    while (const auto reply = connector->PopJsonBeforeBattle()) {
        // These replies don't show that a request was answered, so they leave the deadline
        // running.
        if (reply->Is(BattleRequestType::authenticate) || reply->Is(BattleRequestType::ping)) continue;
        // Cleared before OnReply, which may send a follow-up request and so start a new deadline.
        replyDeadline = 0;
        const MatchMakingStateType next = OnReply(*reply);
        if (next != stateType) return next;
    }
    return stateType;
}

MatchMakingStateType BattleLinkState::TryEnterBattle() {
    using enum RemotePlayerState;
    const RemotePlayerState state = sharedData->myRemotePlayerState;
    const bool isPvE = state == BattleingPvE || state == BattleingSandbox || state == BattleingTower;
    switch (BattleEntry::TryEnter(*sharedData->battleGameInfo, isPvE, GetBattleRequest())) {
    case BattleEntry::Result::MissedStart:
        OnMissedStart();
        return stateType;
    case BattleEntry::Result::Invalid:
        return Fail(MatchFailure::InvalidData);
    case BattleEntry::Result::Entered:
        return OnEntered();
    // Any other result keeps the state, and Tick tries again in the next frame.
    default:
        return stateType;
    }
}

std::optional<MMRequest> BattleLinkState::GetBattleRequest() const {
    if (sharedData->requestingMatch) return sharedData->requestingMatch;
    const auto mode = MatchMode::FindByPlayerState(sharedData->myRemotePlayerState);
    if (!mode) return std::nullopt;
    return MMRequest{.matchMode = *mode, .stageID = sharedData->battleGameInfo->stageId};
}

MatchMakingStateType BattleLinkState::OnReply(const BattleJsonResponse& reply) {
    // The reply to this request fills battleGameInfo below, without which Tick doesn't try to
    // enter the battle.
    if (reply.Is(BattleServerMessageType::game_started)) Send(BattleRequestFactory::GetGameInfo());
    // The player may have surrendered this battle just before the connection was lost.
    std::string& surrendered = LocalPlayerProfile::Instance()->surrenderedBattle;
    if (reply.Is(BattleRequestType::surrender)) {
        surrendered.clear(); // even after a refusal: the player then returns to the battle
        return MatchMakingStateType::None;
    }
    if (!reply.Is(BattleRequestType::get_game_info)) return stateType;
    if (!reply.succeeded) return DisconnectAndFail(MatchFailure::NoGameInfo);
    BattleGameInfo battle = BattleGameInfo::FromJson(reply.jData);
    // The uuid is compared so that a surrender from an earlier battle doesn't end a different one.
    const bool wasSurrenderLost = !surrendered.empty() && battle.uuid == surrendered;
    if (wasSurrenderLost) {
        // battleGameInfo isn't set here, so this reply doesn't let the player in; the answer to
        // the surrender ends this state.
        Send(BattleRequestFactory::Surrender());
    } else {
        sharedData->battleGameInfo = std::move(battle);
    }
    return stateType;
}

void BattleLinkState::StartReplyDeadline() {
    constexpr double patience = 15; // seconds, as for other requests
    // A running deadline isn't extended: a request at 100 seconds sets it to 115, and another at
    // 110 leaves it there.
    if (replyDeadline == 0) replyDeadline = Clock::RealTime() + patience;
}

void BattleLinkState::Send(const BattleRequestMessage& request) {
    StartReplyDeadline();
    BattleConnectorV2::Instance()->SendRequest(request);
}

void BattleLinkState::RequestBattleAgain() {
    StartReplyDeadline();
    BattleEntry::RequestBattleAgain();
}

MatchMakingStateType BattleLinkState::DisconnectAndFail(MatchFailure why) {
    BattleConnectorV2::Instance()->Disconnect();
    return Fail(std::move(why));
}

MatchMakingStateType BattleLinkState::CheckBattleStart(const MyStatesData& mine, const std::string& mode,
                                                       const MatchFailure::Kind& failure) {
    if (mine.state == MMState::Idle) {
        // With the 2 from OnEnter, the first idle report is tolerated and the second fails. Other
        // reports in between don't reset the count.
        disconnectDelay--;
        if (disconnectDelay <= 0) return DisconnectAndFail(failure);
    }
    // Relies on the order of MMState: the in-game states must lie between these two, with no other
    // states among them.
    const bool isInBattle = mine.state >= MMState::InGamePvP && mine.state <= MMState::InGameBracket;
    if (isInBattle) {
        if (!mode.empty()) Track(mode, "join:forcelog");
        RequestBattleAgain();
    }
    return stateType;
}
