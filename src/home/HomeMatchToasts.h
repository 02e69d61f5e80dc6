#pragma once

#include "engine/core/Component.h"
#include "models/battle/IPlayerStateClient.h"

/// Follows the matchmaking and tells the player at home in toasts what ends without him: a search that the
/// server gives up, a battle that can't be entered, or found again. So no screen has to look after what it
/// has asked for.
class HomeMatchToasts : public Component {
protected:
    void OnFrame() override;

private:
    void OnIdle(const IPlayerStateClient& client);
    void OnError(IPlayerStateClient& client);

    MatchMakingStateType state = MatchMakingStateType::None;
    /// The latest state that should have led into a battle; None when the player waits for nothing.
    MatchMakingStateType awaitedState = MatchMakingStateType::None;
    /// While the server is down, one failure follows the other.
    bool hasShownError = false;
};
