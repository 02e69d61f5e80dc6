#pragma once

#include "engine/core/Component.h"
#include "models/battle/IPlayerStateClient.h"

/// Shows a toast if the server ends a search for an opponent, or if a battle can't be entered or is over
/// already. So the screens that request battles don't have to report this.
class HomeMatchToasts : public Component {
protected:
    void OnFrame() override;

private:
    void OnIdle(const IPlayerStateClient& client);
    void OnError(IPlayerStateClient& client);

    MatchMakingStateType state = MatchMakingStateType::None;
    /// The latest state that should have led into a battle; None if the player isn't waiting for one.
    MatchMakingStateType awaitedState = MatchMakingStateType::None;
    /// Prevents a toast for every retry while the server is down.
    bool hasShownError = false;
};
