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
static constexpr const char* checking = "check-ingame";
static constexpr const char* requesting = "request-battle";

static State StateOf(const IPlayerStateClient* client) {
    return client ? client->GetStateType() : State::None;
}

void FightButton::Press() {
    if (pendingQueueDelay > 0 || isRequesting) return;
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
        return WaitForClient();
    default:
        break;
    }
    // Another battle would end the search, which the player hasn't asked for.
    if (!opensSearch && BaseQueuingView::IsSearching())
        return Refuse("searching", LocText::Get("locid.mm.insearch"));
    // The notice over this button says why.
    if (BannedComponent::FindCaptchaBan()) return;
    if (state == State::Banned) {
        client->PopError(); // the ban is over, which only the server can confirm
        return WaitForClient();
    }
    if (needsTeam && LocalPlayerProfile::Instance()->GetCommonData().activeTeam.empty())
        return Refuse("team", LocText::Get("locid.message.team.validation.failed"));
    const auto tracking = GameServerAPI::Store()->GetTrackingToken();
    if (!needsCaptcha || !AppFlags::EnableCaptcha || tracking->state == TrackingTokenState::Error5xx)
        return onReady();
    if (tracking->trackingToken.empty() && tracking->serverErrorCode < 500)
        return ToastHelper::Show(LocText::Get("locid.tracking.connecting", "Connecting to data service..."));
    CheckInGame(tracking->trackingToken);
}

void FightButton::Refuse(const char* reason, const std::string& message) const {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(eventPrefix + reason));
    ToastHelper::Show(message);
}

void FightButton::WaitForClient() {
    pendingQueueDelay = patience;
    Refuse("connecting", LocText::Get(TextKeys::Battle::Connecting));
}

void FightButton::CheckInGame(const std::string& trackingToken) {
    UIManager::Instance()->ShowLoading(checking);
    std::make_shared<FetchCheckIngameJob>(trackingToken, Callback<bool>(this, &FightButton::OnChecked))
        ->Start();
}

void FightButton::OnChecked(bool mayBattle) {
    UIManager::Instance()->HideLoading(checking);
    if (mayBattle) onReady();
}

void FightButton::Request(const MMRequest& request) {
    auto* client = Locator<IPlayerStateClient>::Instance();
    if (!client || isRequesting) return;
    client->RequesteMatch(request);
    if (client->GetStateType() == State::Error) { // something else has begun since the press
        Refuse("mm", client->GetLastError());
        return client->PopError();
    }
    isRequesting = true;
    UIManager::Instance()->ShowLoading(requesting);
}

/// Why it comes to nothing, HomeMatchToasts tells.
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
        return;
    }
    isRequesting = false;
    UIManager::Instance()->HideLoading(requesting);
    onInVain();
}

void FightButton::OnFrame() {
    ShowWhetherOpen();
    if (isRequesting) FollowRequest();
    if (pendingQueueDelay <= 0) return;
    pendingQueueDelay -= static_cast<float>(Clock::UnscaledDelta());
    // Who has opened another screen meanwhile isn't torn out of it.
    const auto* view = GetComponentInParents<BaseUIView>();
    if (view && UIManager::Instance()->GetTopView(LayerType::Panel) != view->GetViewProperty().Name)
        pendingQueueDelay = -1;
    if (pendingQueueDelay <= 0 || StateOf(Locator<IPlayerStateClient>::Instance()) != State::Idle) return;
    pendingQueueDelay = -1;
    Press();
}

void FightButton::OnDisabled() {
    pendingQueueDelay = -1;
    if (std::exchange(isRequesting, false) && UIManager::InstanceExists())
        UIManager::Instance()->HideLoading(requesting);
}

/// Closed, it is grey, which no tint can make of its own colour.
void FightButton::ShowWhetherOpen() {
    if (notice) notice->Refresh(needsTeam);
    const bool isBanned =
        notice ? notice->GetObject()->IsActive() : BannedComponent::FindCaptchaBan().has_value();
    const bool mayPress = isOpen && !isBanned;
    auto& button = Inside<Button>(*this);
    if (button.IsInteractable() == mayPress) return;
    button.SetInteractable(mayPress);
    SetAccent(&button, mayPress);
}
