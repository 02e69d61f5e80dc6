/*
 * Holds the match data and the request lists that connect the states with the listener. An action
 * waits in pendingActions, moves to activeActions when it's sent, and leaves through
 * PopActionResult once it's done. The counters at the end space out repeated checks of the
 * player's state.
 */
#include "matchmaking/MatchMakingSharedData.h"

#include "app/Main.h"
#include "store/actions/MatchActions.h"

#include <algorithm>

void MatchMakingSharedData::SetChallenge(std::string target, int maxArtifactLevel, bool hasEvolutionParts) {
    challengeTarget = std::move(target);
    artifactLevel = maxArtifactLevel;
    evolutionPartEnabled = hasEvolutionParts;
}

void MatchMakingSharedData::ClearChallenge() {
    SetChallenge("", 0, true);
}

void MatchMakingSharedData::ResetMatchData() {
    requestingMatch.reset();
    battleGameInfo.reset();
    captchaInfo.reset();
    watchedFriend.clear();
    challengeTarget.clear();
    bannedExpireUnixTimeS = 0;
    myRemotePlayerState = RemotePlayerState::Unknown;
}

void MatchMakingSharedData::EnqueueAction(ActionPtr action) {
    pendingActions.push_back(std::make_shared<PendingMatchAction>(std::move(action)));
}

ActionPtr MatchMakingSharedData::PopActionResult(StoreActionType type, bool needsContent) {
    const auto isResult = [=](const auto& one) { return one->action->isDone && one->action->Is(type); };
    // Actions are appended as they are sent, so the first match is the oldest.
    const auto found = std::ranges::find_if(activeActions, isResult);
    if (found == activeActions.end()) return nullptr;
    // The action is copied out before erase destroys the entry that holds it.
    ActionPtr action = (*found)->action;
    activeActions.erase(found);

    if (!action->error && needsContent && !action->answer.IsObject())
        action->error = ApiError::Create(ApiErrorKind::RequestNotValidFormat, "Invalid answer");
    if (action->error && action->error->errorMessage.empty()) action->error->errorMessage = "Unknown error";
    return action;
}

void MatchMakingSharedData::DropActions(StoreActionType type) {
    const auto isDropped = [=](const auto& one) { return one->action->Is(type); };
    // Both lists are cleared, so neither a waiting request nor one already sent can deliver a
    // result.
    std::erase_if(pendingActions, isDropped);
    std::erase_if(activeActions, isDropped);
}

void MatchMakingSharedData::TickRetryCheckMyStates() {
    retryCheckMyStates++;
    // The delay grows from 5 to 25 seconds over five calls, then stays at 25.
    delayCheckMyStates = 5.0 * std::min(retryCheckMyStates, 5);
    Main::LogWarning("[TickRetryCheckMyStates] tick:{0}. delay:{1}", retryCheckMyStates, delayCheckMyStates);
}

void MatchMakingSharedData::CountResumption() {
    resumptions++;
    // The first resumption is free. The second makes the first tick, a delay of 5 seconds if
    // nothing else has ticked.
    if (resumptions > 1) TickRetryCheckMyStates();
}

void MatchMakingSharedData::ResetRetryCheckMyStates() {
    resumptions = 0;
    retryCheckMyStates = 0;
    delayCheckMyStates = 0;
}

ActionPtr RejectChallenge() {
    constexpr int noTeam = -1;
    return StoreActions::ConfirmChallenge(false, noTeam);
}
