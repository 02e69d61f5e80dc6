/*
 * Renews the player's tracking token, prompted by the server's time signals instead of a timer of
 * its own. A signal has to pass the checks in TryCheckin before a request goes out; the callbacks
 * then read the outcome from the store's tracking data. If that data asks for a captcha, the
 * player's answer goes out as a second request. `awaitsResponse` and `captcha` keep these steps
 * from overlapping, while `lastCheckin`, `retry` and `isInternalServerError` space out the
 * attempts.
 */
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

static std::shared_ptr<const TrackingTokenData> GetTracking() {
    return GameServerAPI::Store()->GetTrackingToken();
}

// Without a registered client, the player counts as not banned.
static bool IsBannedFromBattles() {
    const auto* client = Locator<IPlayerStateClient>::Instance();
    return client && client->GetStateType() == MatchMakingStateType::Banned;
}

/// Whether the player has to check in: a ban is over, or the token is missing or has expired.
static bool IsDue(std::int64_t now) {
    const auto tracking = GetTracking();
    // During a ban only its end matters, so the token isn't examined.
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
    if (!AppFlags::EnableCaptcha || IsBusy() || IsBannedFromBattles() || !IsPauseOver(now)) return;
    isInternalServerError = false; // the pause after it is over
    if (!IsDue(now)) return;
    lastCheckin = now;
    // Counted before the answer is known, so that a failure lengthens the next pause.
    // OnCheckinDone sets it back to 0 on success.
    ++retry;
    SendCheckin();
}

bool HomeTrackingCheckin::IsBusy() const {
    return awaitsResponse || (captcha && captcha->IsActive());
}

// The pause is 5 seconds after a success, 5 * 1 + 5 = 10 after one failed attempt and 15 after
// two, but a flat 61 after a server error. At first `lastCheckin` is 0, so a real Unix time passes
// at once, while a time of 0 doesn't.
bool HomeTrackingCheckin::IsPauseOver(std::int64_t now) const {
    constexpr int pauseAfterServerError = 61;
    const int pause = isInternalServerError ? pauseAfterServerError : 5 * retry + 5;
    return now >= lastCheckin + pause;
}

// A wrong captcha answer also leads here. That path skips the pause and leaves `lastCheckin` and
// `retry` unchanged.
void HomeTrackingCheckin::SendCheckin() {
    awaitsResponse = true;
    GameServerAPI::Dispatch(TrackingActions::Checkin(GetTracking()->trackingToken),
                            ActionCallback(this, &HomeTrackingCheckin::OnCheckinDone));
}

void HomeTrackingCheckin::OnCheckinDone(const ActionPtr& action) {
    // Cleared before the error check, or a single failure would make IsBusy block all later
    // check-ins.
    awaitsResponse = false;
    if (action->error) return OnError(*action->error);
    retry = 0;
    // Another page may have frozen the last captcha, which is no longer valid now.
    if (captcha && captcha->IsFreezing()) captcha->Hide();
    if (GetTracking()->state == TrackingTokenState::CaptchaRequired) ShowCaptcha(GetTracking()->remain);
}

void HomeTrackingCheckin::ShowCaptcha(int remain) {
    const CaptchaViewData puzzle{.ImageBase64 = GetTracking()->lastestPuzzle,
                                 .OnCompleled = {this, &HomeTrackingCheckin::SubmitCaptcha},
                                 .Remain = remain};
    // The view is kept so that IsBusy can hold back new check-ins while the player is solving it.
    captcha = UIManager::Instance()->Show(
        ViewNames::RotateCaptcha,
        {.layerType = LayerType::Toast, .initData = puzzle, .tapFaderToClose = false});
}

void HomeTrackingCheckin::SubmitCaptcha(int result) {
    awaitsResponse = true;
    UIManager::Instance()->ShowLoading(loadingTag);
    GameServerAPI::Dispatch(TrackingActions::SubmitCheckinCaptcha(result),
                            ActionCallback(this, &HomeTrackingCheckin::OnCaptchaSubmitted));
}

void HomeTrackingCheckin::OnCaptchaSubmitted(const ActionPtr& action) {
    // Hidden before the error check, so that a failed request doesn't leave the loading display
    // up.
    UIManager::Instance()->HideLoading(loadingTag);
    awaitsResponse = false;
    if (action->error) return OnError(*action->error);
    // If the server returns no token, the player's answer was wrong. Another check-in gets the next captcha.
    if (GetTracking()->state == TrackingTokenState::Ok && GetTracking()->trackingToken.empty()) SendCheckin();
}

void HomeTrackingCheckin::OnError(const ApiError& error) {
    Log::Warning("Can't complete the tracking check-in: {}", error.ToString());
    isInternalServerError = GetTracking()->state == TrackingTokenState::Error5xx;
}
