#pragma once

#include "models/battle/IPlayerStateClient.h"
#include "ui/framework/BaseUIView.h"

#include <string_view>

class Button;

/// What the screens have in common that ask the matchmaking for a battle. They follow the queue, act once on
/// each state that it comes to, and leave it. Hidden, they let it go on, and shown again, they follow that
/// one. Why a search ends, HomeMatchToasts tells.
class BaseQueuingView : public BaseUIView {
public:
    /// For the layout's button: leaves the queue in a second, unless an opponent is found by then, and the
    /// view when there is no queue.
    void OnCancel();

    /// Whether the player waits for an opponent.
    static bool IsSearching();

protected:
    void OnShown() override;
    void OnFrame() override;
    void OnHided() override;

    static IPlayerStateClient& MatchMakingService();
    /// Whether the matchmaking still finds out what the player is doing.
    static bool IsConnecting();

    /// One of the steps below: the key of a text for the player.
    virtual void ShowProgress(std::string_view textKey) = 0;

    static constexpr std::string_view Connecting = "locid.mm.connecting";
    static constexpr std::string_view Queuing = "locid.mm.queuingteam";
    static constexpr std::string_view OpponentFound = "locid.mm.opponentfound";

    /// What is told while the server is asked for a place in the queue.
    std::string_view requestingText = Queuing;
    /// A battle has been asked for. From then on the view follows the queue, and goes with it.
    bool isQueuing = false;

private:
    friend Reflection;

    /// Whether there is a queue that goes on, or ends in a battle.
    static bool IsQueueRunning() { return IsSearching() || IsOpponentFound(); }
    static bool IsOpponentFound();
    bool CanCancel() const;
    void AbortEnqueue();

    void FollowQueue();

    Ref<Button> cancelButton;

    MatchMakingStateType lastMatchingState = MatchMakingStateType::None;
    bool isCanceling = false;
};
