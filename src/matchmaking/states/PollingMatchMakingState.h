#pragma once

#include "matchmaking/states/MatchMakingState.h"

struct MyStatesData;

/// A state that repeatedly asks the server what the player is doing.
class PollingMatchMakingState : public MatchMakingState {
public:
    void OnEnter() override { StartPolling(); }

protected:
    /// Makes the next Poll send a request at once. Answers to earlier requests are ignored.
    void StartPolling();
    /// Like StartPolling, but Poll waits for one period before it sends the first request.
    void StartPollingLater();
    /// Has to be called in each frame. Sends a request every `periodMs`, and passes each answer to
    /// OnMyStates. Server events are passed on in the same way. Returns the next state: Error if a
    /// request has failed.
    MatchMakingStateType Poll(int periodMs);
    virtual MatchMakingStateType OnMyStates(const MyStatesData& mine) = 0;

    /// Returns the text that is logged for a server's error.
    virtual std::string DescribeForLog(const ApiError& error) const { return error.errorMessage; }
    MatchMakingStateType FailWithError(const ApiError& error);

private:
    bool checkingMyState = false;
    std::int64_t lastRequestMyRemoteStateMS = 0;
};
