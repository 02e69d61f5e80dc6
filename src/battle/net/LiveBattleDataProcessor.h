#pragma once

#include "battle/net/BattleDataProcessor.h"
#include "battle/net/ProcessorLink.h"

#include <array>
#include <optional>

/// A battle that the player plays right now. Frames are taken in the order of their numbers, after a gap from
/// the next full state on, which is asked for; inputs are sent one at a time, and again every five seconds
/// until the server has answered.
class LiveBattleDataProcessor : public BattleDataProcessor, protected ProcessorLink::Processor {
public:
    LiveBattleDataProcessor();

    bool IsCaughtUp() override;
    bool IsPlayerReady(int team) const override;
    int GetActiveCardCount(int team) const override;
    int GetRemainingHandCount(int team) const override;

    bool CanSubmitInput() const override { return !singlePendingInput; }
    bool OwesAnswer() const override { return singlePendingInput || sendingInput || !nextMessageIndex; }
    void SubmitCard(const std::string& uniqueId) override;
    void CastArtifact(int artifactId, int targetFighterId) override;
    void Discard(const std::vector<std::string>& uniqueIds) override;
    void UndoCards(const std::vector<std::string>& uniqueIds) override;
    void SubmitRoundReady() override;
    void SolveCaptcha(int result) override;
    bool HasSurrendered() const override { return hasSurrendered; }

    /// The battle's event OnSurrenderBattle calls it.
    void Surrender();

protected:
    std::optional<StateReader> TakeMessage() override { return pendingMessages.Take(); }
    void OnMessageDropped() override;
    bool Step(Operations kind) override;

    void OnResponse(const BattleJsonResponse& response) override;
    void OnMessage(BattleBinaryMessage message) override;
    void SendPending() override;
    void OnReconnected() override;
    bool HasPlayedAll() override { return !HasMessage(); }

    /// Takes nothing more but a full state and what follows on it.
    void RestartSequence();
    /// What was asked for twice comes twice.
    bool HasReceived(const BattleBinaryMessage& message) const {
        return nextMessageIndex > message.messageIndex;
    }
    /// The server can't bring the player back: nothing is left but to leave.
    void ShowDisconnected();
    /// The scene was won before the server heard that the player gives up: then he gives up the next one.
    void RepeatSurrender();

    BattleMessageQueue pendingMessages;

private:
    void RequestCurrentRound();
    void OnFullState();
    void Submit(BattleRequestMessage input);
    void OnInputAnswered(const BattleJsonResponse& response);
    /// Whether there were any.
    bool DropInputs();
    void OnSurrenderTimeout();

    ProcessorLink link{*this, progress, "LiveBattleDataProcessor", "pop:battle-reconnect"};
    std::optional<std::int64_t> nextMessageIndex; ///< None until a full state has come.
    std::optional<int> repairedRound;             ///< The last that was asked for after an error.

    std::optional<BattleRequestMessage> singlePendingInput; ///< Waits to be sent.
    std::optional<BattleRequestMessage> sendingInput;       ///< Waits for its answer.
    std::optional<double> lastSendingInputTime;
    std::int64_t sendingInputId = 0; ///< of the first request with it
    bool hasSurrendered = false;

    // The hands of both teams as their rounds began. Who comes back into a later round has to count them.
    std::optional<RoundStartingInfo> roundStart;
    bool isRoundStartOutdated = false; ///< The line broke since it was told.
    std::array<int, 2> prevRoundCardCounts{};
};

/// Against the computer, in several scenes.
class LiveBattleDataProcessorWithNext final : public LiveBattleDataProcessor {
public:
    void RequestNextScene() override;
    int HasNextBattleGameInfo() const override { return nextBattleGameInfo.has_value(); }
    std::optional<BattleGameInfo> TakeNextBattleGameInfo() override;

protected:
    void OnResponse(const BattleJsonResponse& response) override;
    void OnReconnected() override;

private:
    /// Asks again for a while.
    void OnNextSceneRefused();

    std::optional<BattleGameInfo> nextBattleGameInfo;
    bool isLeavingScene = false; ///< The next one was asked for, and nothing is known of it yet.
    int refusals = 0;
};

/// Between players, whose rounds close after a while.
class TimedLiveBattleDataProcessor final : public LiveBattleDataProcessor {
public:
    std::int64_t ExpireInputTime() const override { return expireInputTime; }

protected:
    void OnResponse(const BattleJsonResponse& response) override;
    void OnMessage(BattleBinaryMessage message) override;

private:
    std::int64_t expireInputTime = -1;
    std::int64_t countdownArrival = 0; ///< When the server told of it, among all that came.
};
