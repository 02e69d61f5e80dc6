/*
 * Sends a challenge, then polls the player's state until the battle server is ready or the
 * challenge ends. OnEnter needs requestingMatch to be set and queues the request; Tick picks up
 * the answers to it and to a cancellation, and polls only once the challenge is confirmed. Abort
 * clears requestingMatch, which also marks the challenge as withdrawn for OnMyStates.
 */
#include "matchmaking/states/ChallengingMatchMakingState.h"

#include "matchmaking/MatchModes.h"
#include "models/battle/MyStatesData.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"

#include <fmt/format.h>

void ChallengingMatchMakingState::OnEnter() {
    StartPolling();
    confirmed = false;
    Track("challenge", "request:start");
    sharedData->battleGameInfo.reset();
    const MMRequest& request = *sharedData->requestingMatch;
    sharedData->EnqueueAction(MatchMode::Get(request.matchMode).createTicketRequest(request));
}

bool ChallengingMatchMakingState::Abort() {
    // With requestingMatch already gone, a second call returns false and sends no second
    // cancellation.
    if (!sharedData->requestingMatch) return false;
    Track("challenge", "cancel:start");
    sharedData->requestingMatch.reset();
    sharedData->EnqueueAction(StoreActions::CancelChallenge());
    return true;
}

MatchMakingStateType ChallengingMatchMakingState::Tick() {
    if (const ActionPtr answer = sharedData->PopActionResult(StoreActionType::CreateChallenge)) {
        Track("challenge", answer->error ? "request:error" : "request:ok");
        if (answer->error) return FailWithError(*answer->error);
        confirmed = true;
        StartPolling();
    }
    if (const ActionPtr answer = sharedData->PopActionResult(StoreActionType::CancelChallenge)) {
        Track("challenge", answer->error ? "cancel:error" : "cancel:ok");
        return answer->error ? FailWithError(*answer->error) : MatchMakingStateType::None;
    }
    // Before the confirmation, the server may still report the player as idle, which OnMyStates
    // would take for a timeout.
    if (!confirmed) return stateType;
    constexpr int pollPeriodMs = 7500;
    return Poll(pollPeriodMs);
}

MatchMakingStateType ChallengingMatchMakingState::OnMyStates(const MyStatesData& mine) {
    // If the player has withdrawn the challenge, the answer to CancelChallenge ends this state.
    const bool isWithdrawn = !sharedData->requestingMatch;
    if (mine.state == MMState::Idle && !isWithdrawn) {
        Track("challenge", "request:timeout");
        return Fail(MatchFailure::ChallengeTimeout);
    }
    // Only Queued leads on to the battle server, with the connection from this report; in other
    // states the polling goes on.
    if (mine.state != MMState::Queued) return stateType;
    Track("challenge", "join:start");
    return GoToBattleServer(MatchMode::Get(MMRequest::MatchMode::Challenge), mine.connection);
}

std::string ChallengingMatchMakingState::DescribeForLog(const ApiError& error) const {
    return fmt::format("[{}]{}", error.errorCode, error.errorMessage);
}
