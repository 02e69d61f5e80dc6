#include "battle/net/WatchingBattleDataProcessor.h"

#include "app/Main.h"
#include "app/util/JsonUtil.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/BattleRequestFactory.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/state/BattleState.h"
#include "engine/core/Clock.h"
#include "models/LocalPlayerProfile.h"

#include <algorithm>
#include <array>

void WatchingBattleDataProcessor::SendPending() {
    if (!hasBegun || isRequesting) return;
    if (requestDelay > 0) {
        requestDelay -= Clock::Delta();
    } else if (const auto next = GetNextRequest()) {
        isRequesting = true;
        BattleConnectorV2::Instance()->SendRequest(*next);
    }
}

void WatchingBattleDataProcessor::OnMessage(BattleBinaryMessage message) {
    if (!hasBegun) {
        hasBegun = true;
        OnFirstMessage(std::move(message));
    } else if (isRequesting) {
        isRequesting = false;
        OnAnswer(std::move(message));
    } else {
        Main::LogWarning("Invalid action:{0}", message.messageIndex);
    }
}

void WatchingBattleDataProcessor::OnResponse(const BattleJsonResponse& response) {
    using enum BattleServerMessageType;
    if (response.Is(round_started) || response.Is(game_ended)) {
        requestDelay = 0.1; // there is something new to ask for
        if (response.Is(game_ended)) failures = 0;
        return OnNews(response);
    }
    if (!response.Is(request)) return;
    if (response.succeeded) {
        failures = 0;
        return;
    }
    Main::Log("[proceess] get_round_log failed: {0}", response.requestId);
    isRequesting = false;
    requestDelay = GetRetryDelay(failures);
    ++failures;
}

// Round by round

PvPViewBattleDataProcessor::PvPViewBattleDataProcessor()
    : WatchingBattleDataProcessor("PvPViewBattleDataProcessor", BattleRequestType::get_round_log) {
    const auto stage = LocalPlayerProfile::Instance()->GetCardBattleStage<CardBattleStage>();
    if (stage && stage->battleGameInfo && stage->battleGameInfo->roundStarting)
        latestRound = stage->battleGameInfo->roundStarting->roundIndex;
}

void PvPViewBattleDataProcessor::OnFirstMessage(BattleBinaryMessage message) {
    // The state says how many rounds were over. Without a full state, the battle is shown from its start.
    BattleBinaryMessage copy = message; // Read consumes it
    StateReader reader = std::move(copy).Read();
    std::shared_ptr<BattleState> first;
    constexpr bool fullStateOnly = true;
    if (ApplyStateOps(first, reader, fullStateOnly)) lastReceivedRound = first->RoundIndex;
    beginning = message;
    pendingMessages.Add(std::move(message));
}

std::optional<BattleRequestMessage> PvPViewBattleDataProcessor::GetNextRequest() {
    if (lastReceivedRound >= latestRound - 1) return std::nullopt; // the latest round isn't over yet
    return BattleRequestFactory::GetRoundLog(lastReceivedRound + 1);
}

void PvPViewBattleDataProcessor::OnAnswer(BattleBinaryMessage message) {
    lastReceivedRound++;
    // The log of the round in which the player joined repeats what the player has seen. Without this, its
    // cards would be dealt twice.
    message.RemoveKnownChanges(beginning);
    beginning = {};
    pendingMessages.Add(std::move(message));
}

void PvPViewBattleDataProcessor::OnNews(const BattleJsonResponse& news) {
    if (news.Is(BattleServerMessageType::round_started)) {
        latestRound = std::max(latestRound, JsonUtil::GetInt(news.jData, "round_index"));
    } else if (!isGameOver) {
        isGameOver = true;
        latestRound++; // so that the last round counts as over
    }
    Main::Log("[proceess] latestRound:{0}", latestRound);
}

double PvPViewBattleDataProcessor::GetRetryDelay(int failures) const {
    constexpr std::array delays = {3, 6, 9, 15};
    return delays[std::min<std::size_t>(failures, delays.size() - 1)];
}

bool PvPViewBattleDataProcessor::IsFullStateNext() {
    if (HasMessage()) return BattleDataProcessor::IsFullStateNext();
    // The next full state may arrive much later, so the round is played without waiting for it.
    return progress.resultStatus != -1 || !PendingTurnsInRound()->empty();
}

// Watching live, for moderators

void PvPVipViewBattleDataProcessor::OnFirstMessage(BattleBinaryMessage message) {
    nextMsgIndex = message.NextIndex();
    pendingMessages.Add(std::move(message));
}

std::optional<BattleRequestMessage> PvPVipViewBattleDataProcessor::GetNextRequest() {
    return BattleRequestFactory::GetLogs(static_cast<int>(nextMsgIndex));
}

void PvPVipViewBattleDataProcessor::OnAnswer(BattleBinaryMessage message) {
    if (message.messageCount == 0) {
        requestDelay = 1; // nothing new has happened yet
    } else if (message.messageIndex == nextMsgIndex) {
        OnFirstMessage(std::move(message)); // the next messages are treated like the first one
    } else {
        Main::LogWarning("Invalid msg:{0}. expect {1}", message.messageIndex, nextMsgIndex);
    }
}
