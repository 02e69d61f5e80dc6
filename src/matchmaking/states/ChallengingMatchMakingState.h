#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

/// The player has challenged a friend and waits for the answer.
class ChallengingMatchMakingState final : public PollingMatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;
    bool Abort() override;

private:
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
    std::string DescribeForLog(const ApiError& error) const override;

    bool confirmed = false; ///< whether the server has accepted the challenge
};
