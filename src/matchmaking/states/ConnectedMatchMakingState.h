#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

/// Asks the server once what the player is doing, and adapts to it: returns to a running battle, and cancels
/// challenges and queues from earlier.
class ConnectedMatchMakingState final : public PollingMatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;

private:
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
    MatchMakingStateType LeaveQueue(const std::string& mode);
    MatchMakingStateType BecomeIdle();
};
