#pragma once

#include "battle/flow/BattleContext.h"

#include <deque>
#include <functional>

/// Hands what the player does to the server, if it can succeed at all. The HUD asks by events and learns by
/// OnTryPickCardResponse whether a card may leave the hand.
class PlayerBattleInput : public Object {
public:
    explicit PlayerBattleInput(BattleContext& context);

    /// Once a frame.
    void Step();

    void SubmitReady();
    void CastArtifact(const std::string& targetFighterId);

private:
    void TryPickCard(const std::string& card);
    /// The key of what to tell the player; none when the card may be picked.
    const char* FindRefusalKey(const std::string& card) const;
    void UndoPicks(const std::string& fighterId);
    static void ShowBusyToast();
    void Discard(const std::vector<std::string>& cards);

    /// Waits until the server can take it: these can't be asked of the player again.
    void Queue(std::function<void(IBattleDataProcessor&)> input) { queuedInputs.push_back(std::move(input)); }
    /// The same, but forgets it with the round for which it is.
    void QueueForRound(std::function<void(IBattleDataProcessor&)> input);

    BattleContext& context;
    std::deque<std::function<void(IBattleDataProcessor&)>> queuedInputs;
};
