/*
 * Shows a challenge in a popup, sends the player's answer, and polls every 7.5 seconds to see what
 * becomes of it. Accepting doesn't start the battle by itself: the state waits until the server
 * reports Queued, and then goes to the battle server. Rejecting clears the challenge in
 * sharedData, which OnMyStates takes as the sign to leave. The popup pointer is null once the
 * popup has been hidden, and the methods that use it rely on that.
 */
#include "matchmaking/states/ResponseChallengeMatchMakingState.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/text/RichText.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "localization/LocText.h"
#include "matchmaking/MatchModes.h"
#include "matchmaking/views/ConfirmChallengePopup.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/MyStatesData.h"
#include "store/GameProfileStateCache.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

static constexpr const char* loadingTag = "ResponseChallengeMatchMakingState";

static void TrackScreen(const char* name) {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(name));
}

void ResponseChallengeMatchMakingState::OnEnter() {
    StartPolling();
    isAccept = false;
    TrackScreen("pop:home-challenge-response");
    // Has to come before the name is requested, since OnNameLoaded drops a name while there is no
    // popup.
    ShowPopup();
    const std::string& challenger = sharedData->challengeTarget;
    // Captures a copy of the id, because the shared challengeTarget may be cleared or replaced
    // before the name arrives.
    const auto onNameLoaded = [this, challenger](const std::string& name) { OnNameLoaded(challenger, name); };
    GameProfileStateCache::Instance()->GetProfileNameAsync(challenger, {this, onNameLoaded});
}

void ResponseChallengeMatchMakingState::ShowPopup() {
    popup = dynamic_cast<ConfirmChallengePopup*>(
        UIManager::Instance()->Show(ViewNames::ConfirmChallengePopup, {.tapFaderToClose = false}));
    if (!popup) return;
    // A general text without the challenger's name, shown until OnNameLoaded replaces it.
    popup->Show(LocText::Get("locid.battle.message.friendchallenge"), sharedData->artifactLevel,
                sharedData->evolutionPartEnabled, {this, &ResponseChallengeMatchMakingState::OnPopupAnswer});
}

void ResponseChallengeMatchMakingState::OnExit() {
    HidePopup();
    UIManager::Instance()->HideLoading(loadingTag);
}

bool ResponseChallengeMatchMakingState::HidePopup() {
    // Clears the member before hiding, so a second call does nothing and returns false. OnMyStates
    // uses the result to tell whether the popup was still open.
    const Ref<ConfirmChallengePopup> shown = std::exchange(popup, nullptr);
    if (shown) shown->Hide();
    return shown;
}

// The answer may come late, so a name is ignored if the popup is gone or another player's
// challenge has taken its place.
void ResponseChallengeMatchMakingState::OnNameLoaded(const std::string& player, const std::string& name) {
    // Without a profile, `name` is the player's id.
    if (!popup || player != sharedData->challengeTarget || name.empty() || name == player) return;
    // Tags in a player's name would otherwise format the message.
    popup->SetMessage(LocText::Format("locid.battle.message.receivechallenge", {RichText::StripTags(name)}));
}

void ResponseChallengeMatchMakingState::OnPopupAnswer(bool accept) {
    TrackScreen(accept ? "pop:home-challenge-response-accept" : "pop:home-challenge-response-reject");
    if (accept) {
        Accept();
    } else {
        Reject();
    }
}

void ResponseChallengeMatchMakingState::Accept() {
    Track("challenge", "accept:start");
    // OnExit hides this again by the same tag, whichever way the state ends.
    UIManager::Instance()->ShowLoading(loadingTag, 10);
    const std::string& team = LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
    sharedData->EnqueueAction(StoreActions::ConfirmChallenge(true, FormatUtil::ParseInt(team)));
    isAccept = true;
}

void ResponseChallengeMatchMakingState::Reject() {
    Track("challenge", "reject:start");
    // The empty target makes OnMyStates leave even if the server still reports Challenged.
    sharedData->ClearChallenge();
    sharedData->myRemotePlayerState = RemotePlayerState::Idle;
    sharedData->EnqueueAction(RejectChallenge());
    // As the popup is hidden here, OnMyStates neither counts a rejected challenge as a timeout nor
    // shows the toast.
    HidePopup();
}

MatchMakingStateType ResponseChallengeMatchMakingState::Tick() {
    if (const ActionPtr answer = sharedData->PopActionResult(StoreActionType::ConfirmChallenge)) {
        Track("challenge", std::string(isAccept ? "accept" : "reject") + (answer->error ? ":error" : ":ok"));
        // A failed rejection is only counted; the player sees a message just for a failed
        // acceptance.
        if (answer->error && isAccept)
            UIManager::Instance()->ShowMessagePopup(LocText::Error(), MatchFailure(*answer->error).message);
        if (answer->error) return MatchMakingStateType::None;
    }
    constexpr int pollPeriodMs = 7500;
    return Poll(pollPeriodMs);
}

MatchMakingStateType ResponseChallengeMatchMakingState::OnMyStates(const MyStatesData& mine) {
    // Once the player has rejected the challenge, there is no target, even if the server still reports it.
    const bool isRejected = mine.state == MMState::Challenged && sharedData->challengeTarget.empty();
    // The challenge is over: it has lapsed on the server, or the player has rejected it.
    if (mine.state == MMState::Idle || isRejected) {
        const bool wasPopupShown = HidePopup();
        if (wasPopupShown) {
            Track("challenge", "response:timeout");
            // After accepting, the player gets the BattleTimeout failure instead of this toast.
            if (!isAccept) ToastHelper::Show(LocText::Get("locid.challenge.over"));
        }
        return isAccept ? Fail(MatchFailure::BattleTimeout) : MatchMakingStateType::None;
    }
    // Challenged with a target still set means that the answer is outstanding or not yet
    // processed, so the state stays.
    if (mine.state != MMState::Queued) return stateType;
    Track("challenge", "join:start");
    ToastHelper::Show(LocText::Get("locid.mm.connecting")); // the popup closes, but the battle takes a moment
    return GoToBattleServer(MatchMode::Get(MMRequest::MatchMode::Challenge), mine.connection);
}
