#include "matchmaking/states/WatchFriendPvPMatchMakingState.h"

#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "models/LocalPlayerProfile.h"

void WatchFriendPvPMatchMakingState::OnEnter() {
    BattleLinkState::OnEnter();
    isRequestedLog = false;
    isFetchingRound = false;
    delayRoundCheck = 0;
    if (!sharedData->watchedFriend.empty()) Track("view", "view:start");
}

void WatchFriendPvPMatchMakingState::OnLinkReady() {
    if (!sharedData->watchedFriend.empty())
        Send(BattleRequestFactory::RequestView(sharedData->watchedFriend));
}

MatchMakingStateType WatchFriendPvPMatchMakingState::OnTick() {
    // Each reply ends the deadline, so start the next one. A deadline that is still running isn't extended.
    StartReplyDeadline();
    const auto& battle = sharedData->battleGameInfo;
    if (!isRequestedLog) {
        isRequestedLog = true;
        // The log is requested below, once the battle is known.
        if (!battle) Send(BattleRequestFactory::GetGameInfo());
    } else if (battle && !isFetchingRound) {
        isFetchingRound = true;
        // The server may not have the log of the current round yet. After each refusal, the round before is
        // requested; see OnReply.
        const int current = battle->roundStarting ? battle->roundStarting->roundIndex : 0;
        const int round = current - delayRoundCheck;
        Send(round < 1 ? BattleRequestFactory::GetFirstLog() : BattleRequestFactory::GetRoundLog(round));
    }
    return stateType;
}

MatchMakingStateType WatchFriendPvPMatchMakingState::OnReply(const BattleJsonResponse& reply) {
    using enum BattleRequestType;
    if (reply.succeeded) return BattleLinkState::OnReply(reply);
    if (reply.Is(get_game_info) || reply.Is(get_logs) || reply.Is(get_first_log)) {
        Track("view", "join:noinfo");
        BattleConnectorV2::Instance()->Disconnect();
        return MatchMakingStateType::Waiting;
    }
    if (reply.Is(get_round_log)) {
        isFetchingRound = false;
        delayRoundCheck++;
    }
    return stateType;
}

MatchMakingStateType WatchFriendPvPMatchMakingState::OnEntered() {
    Track("view", "join:ok");
    LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>()->watchedFriend =
        sharedData->watchedFriend;
    return MatchMakingStateType::Ready;
}

MatchMakingStateType WatchFriendPvPMatchMakingState::OnConnectionClosed() {
    Track("view", "join:error");
    return Fail(MatchFailure::ConnectFailed);
}
