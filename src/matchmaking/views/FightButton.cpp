#include "matchmaking/views/FightButton.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/Locator.h"
#include "config/AppFlags.h"
#include "config/TextKeys.h"
#include "engine/core/Clock.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "localization/LocText.h"
#include "matchmaking/captcha/FetchCheckIngameJob.h"
#include "matchmaking/views/BannedComponent.h"
#include "matchmaking/views/BaseQueuingView.h"
#include "models/LocalPlayerProfile.h"
#include "models/TrackingTokenData.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/GameServerAPI.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/Accent.h"

REFLECT(FightButton, Component) {
    OPTIONAL(notice);
    FIELDS(onReady, eventPrefix, needsCaptcha, needsTeam, opensSearch);
    METHODS(Press);
}

using State = MatchMakingStateType;

static constexpr float patience = 6;
static constexpr const char* checkingTag = "check-ingame";
static constexpr const char* requestingTag = "request-battle";

static State StateOf(const IPlayerStateClient* client) {
    return client ? client->GetStateType() : State::None;
}

void FightButton::Press() {
    if (pendingQueueDelay > 0 || isRequesting) return; // an earlier press is still being handled
    auto* client = Locator<IPlayerStateClient>::Instance();
    const State state = StateOf(client);
    switch (state) {
    case State::JoinGame:
    case State::RequestingWatchFriendPvP:
        return Refuse("resuming", LocText::Get(TextKeys::Message::MessageResuming));
    case State::Error:
        Refuse("mm", client->GetLastError());
        return client->PopError();
    case State::None:
    case State::Connected:
    case State::Waiting:
    case State::PvPExiting:
        return WaitForMatchmaking();
    default:
        break;
    }
    // Another battle would end the search, and the player hasn't asked for that.
    if (!opensSearch && BaseQueuingView::IsSearching())
        return Refuse("searching", LocText::Get("locid.mm.insearch"));
    // The notice above this button already says why.
    if (BannedComponent::GetCaptchaBanEnd()) return;
    if (state == State::Banned) {
        client->PopError(); // the ban is over, but the server has to confirm that
        return WaitForMatchmaking();
    }
    if (needsTeam && LocalPlayerProfile::Instance()->GetCommonData().activeTeam.empty())
        return Refuse("team", LocText::Get("locid.message.team.validation.failed"));
    CheckCaptcha();
}

void FightButton::Refuse(const char* reason, const std::string& message) const {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(eventPrefix + reason));
    ToastHelper::Show(message);
}

void FightButton::WaitForMatchmaking() {
    pendingQueueDelay = patience;
    Refuse("connecting", LocText::Get(TextKeys::Battle::Connecting));
}

void FightButton::CheckCaptcha() {
    const auto tracking = GameServerAPI::Store()->GetTrackingToken();
    const bool isServiceDown = tracking->state == TrackingTokenState::Error5xx;
    if (!needsCaptcha || !AppFlags::EnableCaptcha || isServiceDown) return onReady();
    const bool awaitsToken = tracking->trackingToken.empty() && tracking->serverErrorCode < 500;
    if (awaitsToken)
        return ToastHelper::Show(LocText::Get("locid.tracking.connecting", "Connecting to data service..."));
    UIManager::Instance()->ShowLoading(checkingTag);
    const Callback<bool> onChecked(this, &FightButton::OnChecked);
    std::make_shared<FetchCheckIngameJob>(tracking->trackingToken, onChecked)->Start();
}

void FightButton::OnChecked(bool mayBattle) {
    UIManager::Instance()->HideLoading(checkingTag);
    // If a link has opened another page meanwhile, the press is ignored: a frozen button couldn't follow the
    // request, so the screen would stay blocked if that fails.
    if (mayBattle && IsActiveAndEnabled()) onReady();
}

void FightButton::Request(const MMRequest& request) {
    auto* client = Locator<IPlayerStateClient>::Instance();
    if (!client || isRequesting) return;
    client->RequesteMatch(request);
    if (client->GetStateType() == State::Error) { // the matchmaking has become busy since the press
        Refuse("mm", client->GetLastError());
        return client->PopError();
    }
    isRequesting = true;
    UIManager::Instance()->ShowLoading(requestingTag);
}

/// Unblocks the screen if the request has failed. HomeMatchToasts reports why.
void FightButton::FollowRequest() {
    switch (StateOf(Locator<IPlayerStateClient>::Instance())) {
    case State::Error:
    case State::None:
    case State::Connected:
    case State::Idle:
    case State::Banned:
    case State::Waiting:
        break;
    default:
        return; // the battle is still being requested, or about to start
    }
    isRequesting = false;
    UIManager::Instance()->HideLoading(requestingTag);
    onRequestFailed();
}

void FightButton::OnFrame() {
    UpdateAvailability();
    if (isRequesting) FollowRequest();
    if (pendingQueueDelay > 0) ContinuePress();
}

void FightButton::ContinuePress() {
    // The press takes effect as soon as the matchmaking is idle, unless this time runs out before.
    pendingQueueDelay -= static_cast<float>(Clock::UnscaledDelta());
    // If the player has opened another screen meanwhile, the press is ignored.
    const auto* view = GetComponentInParents<BaseUIView>();
    if (view && UIManager::Instance()->GetTopView(LayerType::Panel) != view->GetViewProperty().Name)
        pendingQueueDelay = -1;
    if (pendingQueueDelay <= 0 || StateOf(Locator<IPlayerStateClient>::Instance()) != State::Idle) return;
    pendingQueueDelay = -1;
    Press();
}

void FightButton::OnDisabled() {
    pendingQueueDelay = -1;
    const bool wasRequesting = std::exchange(isRequesting, false);
    if (wasRequesting && UIManager::InstanceExists()) UIManager::Instance()->HideLoading(requestingTag);
}

/// A disabled button also loses its accent colour, since no tint could turn that grey.
void FightButton::UpdateAvailability() {
    if (notice) notice->Refresh(needsTeam);
    // The notice only appears if the player can't battle.
    const bool isBanned =
        notice ? notice->GetObject()->IsActive() : BannedComponent::GetCaptchaBanEnd().has_value();
    const bool mayPress = isAvailable && !isBanned;
    auto& button = Inside<Button>(*this);
    if (button.IsInteractable() == mayPress) return;
    button.SetInteractable(mayPress);
    SetAccent(&button, mayPress);
}
