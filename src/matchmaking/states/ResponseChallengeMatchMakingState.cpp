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
    popup = dynamic_cast<ConfirmChallengePopup*>(
        UIManager::Instance()->Show(ViewNames::ConfirmChallengePopup, {.tapFaderToClose = false}));
    if (popup)
        popup->Show(LocText::Get("locid.battle.message.friendchallenge"), sharedData->artifactLevel,
                    sharedData->evolutionPartEnabled,
                    {this, &ResponseChallengeMatchMakingState::OnPopupAnswer});
    const std::string& challenger = sharedData->challengeTarget;
    GameProfileStateCache::Instance()->GetProfileNameAsync(
        challenger, {this, [this, challenger](const std::string& name) { OnName(challenger, name); }});
}

void ResponseChallengeMatchMakingState::OnExit() {
    HidePopup();
    UIManager::Instance()->HideLoading(loadingTag);
}

bool ResponseChallengeMatchMakingState::HidePopup() {
    const Ref<ConfirmChallengePopup> shown = std::exchange(popup, nullptr);
    if (shown) shown->Hide();
    return shown;
}

void ResponseChallengeMatchMakingState::OnName(const std::string& player, const std::string& name) {
    // Who has no profile is called by his id.
    if (!popup || player != sharedData->challengeTarget || name.empty() || name == player) return;
    popup->SetMessage(LocText::Format("locid.battle.message.receivechallenge", {RichText::StripTags(name)}));
}

void ResponseChallengeMatchMakingState::OnPopupAnswer(bool accept) {
    TrackScreen(accept ? "pop:home-challenge-response-accept" : "pop:home-challenge-response-reject");
    accept ? Accept() : Reject();
}

void ResponseChallengeMatchMakingState::Accept() {
    Track("challenge", "accept:start");
    UIManager::Instance()->ShowLoading(loadingTag, 10);
    const std::string& team = LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
    sharedData->EnqueueAction(StoreActions::ConfirmChallenge(true, FormatUtil::ParseInt(team)));
    isAccept = true;
}

void ResponseChallengeMatchMakingState::Reject() {
    Track("challenge", "reject:start");
    sharedData->SetChallenge();
    sharedData->myRemotePlayerState = RemotePlayerState::Idle;
    sharedData->EnqueueAction(StoreActions::ConfirmChallenge(false, -1));
    HidePopup();
}

MatchMakingStateType ResponseChallengeMatchMakingState::Tick() {
    if (const ActionPtr answer = sharedData->PopActionResult(StoreActionType::ConfirmChallenge)) {
        Track("challenge", std::string(isAccept ? "accept" : "reject") + (answer->error ? ":error" : ":ok"));
        if (answer->error && isAccept)
            UIManager::Instance()->ShowMessagePopup(LocText::Error(), MatchFailure(*answer->error).message);
        if (answer->error) return MatchMakingStateType::None;
    }
    return Poll(7500);
}

MatchMakingStateType ResponseChallengeMatchMakingState::OnMyStates(const MyStatesData& mine) {
    const bool isOver = mine.state == MMState::Idle ||
                        (mine.state == MMState::Challenged && sharedData->challengeTarget.empty());
    if (isOver) {
        if (HidePopup()) {
            Track("challenge", "response:timeout");
            if (!isAccept) ToastHelper::Show(LocText::Get("locid.challenge.over"));
        }
        return isAccept ? Fail(MatchFailure::BattleTimeout) : MatchMakingStateType::None;
    }
    if (mine.state != MMState::Queued) return stateType;
    Track("challenge", "join:start");
    ToastHelper::Show(LocText::Get("locid.mm.connecting")); // the popup goes, and the battle takes a moment
    return Follow(MatchMode::Get(MMRequest::MatchMode::Challenge), mine.connection);
}
