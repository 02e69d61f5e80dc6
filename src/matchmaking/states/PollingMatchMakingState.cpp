#include "matchmaking/states/PollingMatchMakingState.h"

#include "config/TrustedAddresses.h"
#include "engine/core/Clock.h"
#include "models/battle/MyStatesData.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"

#include <cstdlib>

void PollingMatchMakingState::StartPolling(bool isAtOnce) {
    sharedData->DropActions(StoreActionType::MyStates);
    checkingMyState = false;
    lastRequestMyRemoteStateMS = isAtOnce ? 0 : Clock::UtcMilliseconds();
}

MatchMakingStateType PollingMatchMakingState::Poll(int period) {
    if (const ActionPtr answer = sharedData->PopActionResult(StoreActionType::MyStates, true)) {
        checkingMyState = false;
        if (answer->error) return FailBy(*answer->error);
        const MyStatesData mine = *MyStatesData::FromJson(answer->answer);
        TrustedAddresses::AddBattleServer(mine.connection, *answer->apiUrl);
        return OnMyStates(mine);
    }
    const std::int64_t now = Clock::UtcMilliseconds();
    // A clock that was set back mustn't keep it silent.
    const bool isRecent = std::abs(now - lastRequestMyRemoteStateMS) <= period;
    if (checkingMyState || isRecent) return stateType;
    checkingMyState = true;
    lastRequestMyRemoteStateMS = now;
    sharedData->EnqueueAction(StoreActions::MyStates());
    return stateType;
}

MatchMakingStateType PollingMatchMakingState::FailBy(const ApiError& error) {
    MatchFailure why = error;
    why.cause = Describe(error);
    return Fail(std::move(why));
}
