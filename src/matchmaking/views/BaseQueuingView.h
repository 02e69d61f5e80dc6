#pragma once

#include "models/battle/IPlayerStateClient.h"
#include "ui/framework/BaseUIView.h"

#include <string_view>

class Button;

/// What the screens have in common that ask the matchmaking for a battle. They follow the queue and act once
/// on each state that it comes to, tell the player what went wrong, and leave the queue. Hidden, they let it
/// go on, and shown again, they follow that one.
class BaseQueuingView : public BaseUIView {
public:
    /// For the layout's button: leaves the queue in a second, unless an opponent is found by then, and the
    /// view when there is no queue.
    void OnCancel();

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
    static bool IsQueueRunning();
    static bool IsOpponentFound();
    bool CanCancel() const;
    void AbortEnqueue();

    void FollowQueue();
    /// For a view that is hidden while the queue goes on: the player still hears when that fails.
    void FollowUnseen();
    void OnUnseenEnd();
    void HideIfSeen();

    Ref<Button> cancelButton;

    MatchMakingStateType lastMatchingState = MatchMakingStateType::None;
    bool isCanceling = false;
    bool hasToldFailure = false; ///< Of the latest search.
};
