#pragma once

#include "battle/net/BattleDataProcessor.h"
#include "battle/net/ProcessorLink.h"

#include <array>
#include <optional>

/// A battle that the player is playing. Frames are accepted in the order of their numbers; after a gap, it
/// requests the current round and continues with the next full state. Inputs are sent one at a time, and
/// repeated every five seconds until the server answers.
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

    /// Called when OnSurrenderBattle is dispatched.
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

    /// Ignores all frames until the next full state.
    void RestartSequence();
    /// Whether the frame has been received before. Frames that were requested twice arrive twice.
    bool HasReceived(const BattleBinaryMessage& message) const {
        return nextMessageIndex > message.messageIndex;
    }
    /// Tells the player that the battle can't be continued, and then leaves it.
    void ShowDisconnected();
    /// Surrenders again in the next scene, if the last one was won before the server received the surrender.
    void RepeatSurrender();

    BattleMessageQueue pendingMessages;

private:
    void RequestCurrentRound();
    void OnFullState();
    void Submit(BattleRequestMessage input);
    void OnInputAnswered(const BattleJsonResponse& response);
    /// Drops inputs for the round. Returns whether there were any.
    bool DropInputs();
    void OnSurrenderTimeout();

    ProcessorLink link{*this, progress, "LiveBattleDataProcessor", "pop:battle-reconnect"};
    std::optional<std::int64_t> nextMessageIndex; ///< Empty until a full state arrives
    std::optional<int> repairedRound;             ///< The last round that was requested after an error

    std::optional<BattleRequestMessage> singlePendingInput; ///< Not sent yet
    std::optional<BattleRequestMessage> sendingInput;       ///< Not answered yet
    std::optional<double> lastSendingInputTime;
    std::int64_t sendingInputId = 0; ///< Of the first request, if the input was sent repeatedly
    bool hasSurrendered = false;

    // How many cards both teams held when the round began. The server only announces this when a round
    // starts, so after a reconnect in a later round the cards have to be counted.
    std::optional<RoundStartingInfo> roundStart;
    bool hasReconnected = false; ///< whether the connection was lost after the announcement
    std::array<int, 2> prevRoundCardCounts{};
};

/// A battle against the computer, with several scenes.
class LiveBattleDataProcessorWithNext final : public LiveBattleDataProcessor {
public:
    void RequestNextScene() override;
    int HasNextBattleGameInfo() const override { return nextBattleGameInfo.has_value(); }
    std::optional<BattleGameInfo> TakeNextBattleGameInfo() override;

protected:
    void OnResponse(const BattleJsonResponse& response) override;
    void OnReconnected() override;

private:
    /// Repeats the request after a second. Gives up after ten refusals.
    void OnNextSceneRefused();

    std::optional<BattleGameInfo> nextBattleGameInfo;
    /// Whether the next scene was requested, but its header hasn't been taken yet
    bool isLeavingScene = false;
    int refusals = 0;
};

/// A battle between players, whose rounds have a time limit.
class TimedLiveBattleDataProcessor final : public LiveBattleDataProcessor {
public:
    std::int64_t ExpireInputTime() const override { return expireInputTime; }

protected:
    void OnResponse(const BattleJsonResponse& response) override;
    void OnMessage(BattleBinaryMessage message) override;

private:
    std::int64_t expireInputTime = -1;
    std::int64_t countdownArrival = 0; ///< The `arrival` of the message that announced the time limit
};
