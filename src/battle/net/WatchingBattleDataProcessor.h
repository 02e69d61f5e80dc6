#pragma once

#include "battle/net/BattleDataProcessor.h"
#include "battle/net/ProcessorLink.h"

#include <optional>

/// A battle of others that the player watches. Its frames don't come by themselves: they are asked for, one
/// at a time. Only the first, with which the watching begins, was asked for by whoever led here.
class WatchingBattleDataProcessor : public BattleDataProcessor, private ProcessorLink::Processor {
public:
    // Spectators aren't told them, but see the hands.
    int GetActiveCardCount(int team) const override { return GetCards().GetHandCountWithPicks(team); }
    int GetRemainingHandCount(int team) const override { return GetCards().GetHandCountWithPicks(team); }

protected:
    WatchingBattleDataProcessor(const char* name, BattleRequestType request)
        : link(*this, progress, name, "pop:battle-view-reconnect")
        , request(request) {}

    std::optional<StateReader> TakeMessage() final { return pendingMessages.Take(); }

    virtual void OnFirstMessage(BattleBinaryMessage message) = 0;
    /// What to ask for next; none while there is nothing new.
    virtual std::optional<BattleRequestMessage> GetNextRequest() = 0;
    virtual void OnAnswer(BattleBinaryMessage message) = 0;
    /// A round has begun, or the game has ended.
    virtual void OnNews(const BattleJsonResponse& /*news*/) {}
    /// Seconds until a request is made again that has failed so many times before.
    virtual double GetRetryDelay(int failures) const = 0;

    BattleMessageQueue pendingMessages;
    double requestDelay = 0; ///< Seconds until the next request.

private:
    void OnResponse(const BattleJsonResponse& response) final;
    void OnMessage(BattleBinaryMessage message) final;
    void SendPending() final;
    void OnReconnected() final { isRequesting = false; }
    bool HasPlayedAll() final { return !HasMessage() && PendingTurnsInRound()->empty(); }

    ProcessorLink link;
    const BattleRequestType request;
    bool hasBegun = false;
    bool isRequesting = false;
    int failures = 0; ///< In a row.
};

/// Plays round after round, each when it is over.
class PvPViewBattleDataProcessor final : public WatchingBattleDataProcessor {
public:
    PvPViewBattleDataProcessor();

    bool IsFullStateNext() override;

private:
    void OnFirstMessage(BattleBinaryMessage message) override;
    std::optional<BattleRequestMessage> GetNextRequest() override;
    void OnAnswer(BattleBinaryMessage message) override;
    void OnNews(const BattleJsonResponse& news) override;
    double GetRetryDelay(int failures) const override;
    /// Its round has to be told again from its start.
    void OnMessageDropped() override { beginning = {}; }

    BattleBinaryMessage beginning; ///< What was told of the running round when the watching began.
    int latestRound = 0;           ///< That has begun.
    int lastReceivedRound = 0;
    bool isGameOver = false;
};

/// Plays everything as it happens, for moderators.
class PvPVipViewBattleDataProcessor final : public WatchingBattleDataProcessor {
public:
    PvPVipViewBattleDataProcessor()
        : WatchingBattleDataProcessor("PvPVipViewBattleDataProcessor", BattleRequestType::get_logs) {}

private:
    void OnFirstMessage(BattleBinaryMessage message) override;
    std::optional<BattleRequestMessage> GetNextRequest() override;
    void OnAnswer(BattleBinaryMessage message) override;
    double GetRetryDelay(int) const override { return 2; }

    std::int64_t nextMsgIndex = -1;
};
