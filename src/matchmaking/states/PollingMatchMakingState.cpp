/*
 * Asks for the player's state at intervals and turns each answer into the next state through the
 * subclass's OnMyStates. Poll looks for an answer first and sends a request only if there is none.
 * checkingMyState allows one open request at a time, and StartPolling clears it together with the
 * old answers.
 */
#include "matchmaking/states/PollingMatchMakingState.h"

#include "config/TrustedAddresses.h"
#include "engine/core/Clock.h"
#include "models/battle/MyStatesData.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"

#include <cstdlib>

void PollingMatchMakingState::StartPolling() {
    sharedData->DropActions(StoreActionType::MyStates);
    checkingMyState = false;
    // Zero lies so far in the past that the period has surely elapsed. StartPollingLater
    // overwrites it with the current time.
    lastRequestMyRemoteStateMS = 0;
}

void PollingMatchMakingState::StartPollingLater() {
    StartPolling();
    lastRequestMyRemoteStateMS = Clock::UtcMilliseconds();
}

MatchMakingStateType PollingMatchMakingState::Poll(int periodMs) {
    constexpr bool needsContent = true;
    if (const ActionPtr answer = sharedData->PopActionResult(StoreActionType::MyStates, needsContent)) {
        checkingMyState = false;
        if (answer->error) return FailWithError(*answer->error);
        const MyStatesData mine = *MyStatesData::FromJson(answer->answer);
        TrustedAddresses::AddBattleServer(mine.connection, *answer->apiUrl);
        return OnMyStates(mine);
    }
    const std::int64_t now = Clock::UtcMilliseconds();
    // std::abs, since otherwise a clock that was set back would stop the polling.
    const bool isRecent = std::abs(now - lastRequestMyRemoteStateMS) <= periodMs;
    // The period counts from request to request. If the clock is set back an hour, the difference
    // is 3,600,000 ms, which exceeds a period of 15,000, so polling goes on.
    if (checkingMyState || isRecent) return stateType;
    checkingMyState = true;
    lastRequestMyRemoteStateMS = now;
    sharedData->EnqueueAction(StoreActions::MyStates());
    return stateType;
}

MatchMakingStateType PollingMatchMakingState::FailWithError(const ApiError& error) {
    MatchFailure why = error;
    why.cause = DescribeForLog(error);
    return Fail(std::move(why));
}
