#include "home/HomeTrackingCheckin.h"

#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/JsonUtil.h"
#include "app/util/TokenClaims.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "matchmaking/captcha/CaptchaViewData.h"
#include "models/TrackingTokenData.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/GameServerAPI.h"
#include "store/actions/TrackingActions.h"
#include "ui/framework/UIManager.h"

REFLECT(HomeTrackingCheckin, Component) {}

static constexpr const char* loadingTag = "submit-captcha";

static std::shared_ptr<const TrackingTokenData> Tracking() {
    return GameServerAPI::Store()->GetTrackingToken();
}

static bool IsBannedFromBattles() {
    const auto* client = Locator<IPlayerStateClient>::Instance();
    return client && client->GetStateType() == MatchMakingStateType::Banned;
}

/// Whether the server wants to hear of the player: his ban is over, or his token is none any more.
static bool IsDue(std::int64_t now) {
    const auto tracking = Tracking();
    if (tracking->state == TrackingTokenState::Banned) return now >= tracking->banUntil;
    return now >= JsonUtil::GetLong(TokenClaims::DecodePayload(tracking->trackingToken), "exp");
}

void HomeTrackingCheckin::OnEnabled() {
    SignalHub::Bind<ServerTimeSignal>(this, &HomeTrackingCheckin::TryCheckin);
}
void HomeTrackingCheckin::OnDisabled() {
    SignalHub::UnBind<ServerTimeSignal>(this, &HomeTrackingCheckin::TryCheckin);
}

void HomeTrackingCheckin::TryCheckin(const ServerTimeSignal& time) {
    const std::int64_t now = time.serverUnixTimeS;
    if (!AppFlags::EnableCaptcha || IsBusy() || IsBannedFromBattles() || !IsRested(now) || !IsDue(now))
        return;
    lastCheckin = now;
    ++retry;
    SendCheckin();
}

bool HomeTrackingCheckin::IsBusy() const {
    return isWaiting || (captcha && captcha->IsActive());
}

bool HomeTrackingCheckin::IsRested(std::int64_t now) {
    if (!isInternalServerError) return now >= lastCheckin + 5 * retry + 5;
    if (now <= lastCheckin + 60) return false;
    isInternalServerError = false;
    return true;
}

void HomeTrackingCheckin::SendCheckin() {
    isWaiting = true;
    GameServerAPI::Dispatch(TrackingActions::Checkin(Tracking()->trackingToken),
                            ActionCallback(this, &HomeTrackingCheckin::OnCheckinDone));
}

void HomeTrackingCheckin::OnCheckinDone(const ActionPtr& action) {
    isWaiting = false;
    if (action->error) return TakeError(*action->error);
    retry = 0;
    if (Tracking()->state == TrackingTokenState::CaptchaRequired) ShowCaptcha(Tracking()->remain);
}

void HomeTrackingCheckin::ShowCaptcha(int remain) {
    const CaptchaViewData puzzle{
        Tracking()->lastestPuzzle, {this, &HomeTrackingCheckin::SubmitCaptcha}, remain};
    captcha = UIManager::Instance()->Show(
        ViewNames::RotateCaptcha,
        {.layerType = LayerType::Toast, .initData = puzzle, .tapFaderToClose = false});
}

void HomeTrackingCheckin::SubmitCaptcha(int result) {
    isWaiting = true;
    UIManager::Instance()->ShowLoading(loadingTag);
    GameServerAPI::Dispatch(TrackingActions::SubmitCheckinCaptcha(result),
                            ActionCallback(this, &HomeTrackingCheckin::OnCaptchaSubmitted));
}

void HomeTrackingCheckin::OnCaptchaSubmitted(const ActionPtr& action) {
    UIManager::Instance()->HideLoading(loadingTag);
    isWaiting = false;
    if (action->error) return TakeError(*action->error);
    // After a wrong answer there is another puzzle.
    if (Tracking()->state == TrackingTokenState::Ok && Tracking()->trackingToken.empty()) SendCheckin();
}

void HomeTrackingCheckin::TakeError(const ApiError& error) {
    Log::Warning("The check-in failed: {}", error.ToString());
    isInternalServerError = Tracking()->state == TrackingTokenState::Error5xx;
}
