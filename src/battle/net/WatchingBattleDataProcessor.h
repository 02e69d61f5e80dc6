#pragma once

#include "battle/net/BattleDataProcessor.h"
#include "battle/net/ProcessorLink.h"

#include <optional>

/// Somebody else's battle that the player watches. The server sends frames only on request, one at a time.
/// The first one was already requested by matchmaking.
class WatchingBattleDataProcessor : public BattleDataProcessor, private ProcessorLink::Processor {
public:
    // The server doesn't send these numbers to spectators, but they can see the hands.
    int GetActiveCardCount(int team) const override { return GetCards().GetHandCountWithPicks(team); }
    int GetRemainingHandCount(int team) const override { return GetCards().GetHandCountWithPicks(team); }

protected:
    WatchingBattleDataProcessor(const char* name, BattleRequestType request)
        : link(*this, progress, name, "pop:battle-view-reconnect")
        , request(request) {}

    std::optional<StateReader> TakeMessage() final { return pendingMessages.Take(); }

    virtual void OnFirstMessage(BattleBinaryMessage message) = 0;
    /// Returns nothing if there's nothing new to ask for.
    virtual std::optional<BattleRequestMessage> GetNextRequest() = 0;
    virtual void OnAnswer(BattleBinaryMessage message) = 0;
    /// Called when a round has begun or the game has ended.
    virtual void OnNews(const BattleJsonResponse& /*news*/) {}
    /// In seconds. `failures` is how many times in a row the request has failed before.
    virtual double GetRetryDelay(int failures) const = 0;

    BattleMessageQueue pendingMessages;
    double requestDelay = 0; ///< Seconds until the next request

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
    int failures = 0; ///< In a row
};

/// Shows one round after another, each once it is over.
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
    /// The round's log then has to be played in full, including what `beginning` has.
    void OnMessageDropped() override { beginning = {}; }

    BattleBinaryMessage beginning; ///< The first frame, with what had happened in the running round
    int latestRound = 0;           ///< The last round that has begun
    int lastReceivedRound = 0;
    bool isGameOver = false;
};

/// Shows everything as it happens, for moderators.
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
