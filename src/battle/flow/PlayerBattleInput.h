#pragma once

#include "battle/flow/BattleContext.h"

#include <deque>
#include <functional>

/// Sends the player's actions to the server, unless they would be refused anyway. The HUD requests them over
/// the BattleEventBus, and learns from OnTryPickCardResponse whether a card may leave the hand.
class PlayerBattleInput : public Object {
public:
    explicit PlayerBattleInput(BattleContext& context);

    /// Called once per frame.
    void Step();

    void SubmitReady();
    void CastArtifact(const std::string& targetFighterId);

private:
    void TryPickCard(const std::string& card);
    /// Returns the text key of the reason why the card can't be picked; null if it can be.
    const char* FindRefusalKey(const std::string& card) const;
    void UndoPicks(const std::string& fighterId);
    static void ShowBusyToast();
    void Discard(const std::vector<std::string>& cards);

    /// Queues an input until the server can take it. For inputs that the player can't be asked to repeat.
    void Queue(std::function<void(IBattleDataProcessor&)> input) { queuedInputs.push_back(std::move(input)); }
    /// Queues an input, but drops it if the round ends before it can be sent.
    void QueueForRound(std::function<void(IBattleDataProcessor&)> input);

    BattleContext& context;
    std::deque<std::function<void(IBattleDataProcessor&)>> queuedInputs;
};
