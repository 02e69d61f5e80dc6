#pragma once

#include "models/battle/IPlayerStateClient.h"
#include "ui/framework/BaseUIView.h"

#include <string_view>

class Button;

/// Base of the screens that request a battle from the matchmaking. It shows the progress of the search and
/// lets the player cancel it. The search continues while the screen is hidden, and the screen follows it when
/// it's shown again. HomeMatchToasts reports why a search has ended.
class BaseQueuingView : public BaseUIView {
public:
    /// Called by the layout's button. Leaves the queue after a second, unless an opponent is found by then.
    /// If there's no queue, closes the view.
    void OnCancel();

    static bool IsSearching();

protected:
    void OnShown() override;
    void OnFrame() override;
    void OnHided() override;

    static IPlayerStateClient& MatchMakingService();
    /// Whether the matchmaking is still finding out what the player is doing.
    static bool IsConnecting();

    /// Shows one of the steps below. `textKey` is the key of its text.
    virtual void ShowProgress(std::string_view textKey) = 0;

    static constexpr std::string_view Connecting = "locid.mm.connecting";
    static constexpr std::string_view Queuing = "locid.mm.queuingteam";
    static constexpr std::string_view OpponentFound = "locid.mm.opponentfound";

    /// The step that is shown while the player's request is being sent.
    std::string_view requestingText = Queuing;
    /// Whether a battle has been requested. From then on, the view shows the queue's progress, and closes
    /// when the queue ends.
    bool isQueuing = false;

private:
    friend Reflection;

    /// Whether the player is in a queue, or about to enter the battle that it led to.
    static bool IsQueueRunning() { return IsSearching() || IsOpponentFound(); }
    static bool IsOpponentFound();
    bool CanCancel() const;
    void AbortEnqueue();

    void FollowQueue();

    Ref<Button> cancelButton;

    MatchMakingStateType lastMatchingState = MatchMakingStateType::None;
    bool isCanceling = false;
};
