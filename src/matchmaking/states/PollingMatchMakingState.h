#pragma once

#include "matchmaking/states/MatchMakingState.h"

struct MyStatesData;

/// A state that asks the server what the player is doing, again and again.
class PollingMatchMakingState : public MatchMakingState {
public:
    void OnEnter() override { StartPolling(); }

protected:
    /// Answers from before don't count. The first question goes out at once, or after a period.
    void StartPolling();
    void StartPollingLater();
    /// Asks whenever more than `periodMs` milliseconds have passed, and hands the answer to OnMyStates. One
    /// may also come by itself, as an event. A failure leads to Error.
    MatchMakingStateType Poll(int periodMs);
    virtual MatchMakingStateType OnMyStates(const MyStatesData& mine) = 0;

    /// What the log says of a server's error.
    virtual std::string DescribeForLog(const ApiError& error) const { return error.errorMessage; }
    MatchMakingStateType FailWithError(const ApiError& error);

private:
    bool checkingMyState = false;
    std::int64_t lastRequestMyRemoteStateMS = 0;
};
