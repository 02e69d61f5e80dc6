#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

/// Asks the server once what the player is doing, and brings the client in line with it: a battle goes on,
/// and what nobody waits for any more is taken back.
class ConnectedMatchMakingState final : public PollingMatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;

private:
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
    MatchMakingStateType LeaveQueue(const std::string& mode);
    MatchMakingStateType BecomeIdle();
};
