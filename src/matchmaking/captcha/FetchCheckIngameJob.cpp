/*
 * Asks the tracking service whether the player may queue, in up to three attempts, and passes one
 * final answer to onCompleted. The answer combines the last error with the tracking token in the
 * store, which is read after the attempts.
 */
#include "matchmaking/captcha/FetchCheckIngameJob.h"

#include "app/Main.h"
#include "engine/core/Task.h"
#include "localization/LocText.h"
#include "matchmaking/MatchFailure.h"
#include "models/TrackingTokenData.h"
#include "store/GameServerAPI.h"
#include "store/actions/TrackingActions.h"
#include "ui/framework/ToastHelper.h"

/// Returns whether the player may queue, and shows the reason if not. `error` is that of the last attempt.
static bool HandleResult(const std::optional<ApiError>& error) {
    const auto tracking = GameServerAPI::Store()->GetTrackingToken();
    // If the tracking service is down, players can battle without its check.
    if (tracking->state == TrackingTokenState::Error5xx) {
        Main::Log("[Captcha] CheckIngame error: {}", tracking->serverErrorCode);
        return true;
    }
    if (error) {
        ToastHelper::Show(MatchFailure(*error).message);
        return false;
    }
    const bool isExpired = tracking->state == TrackingTokenState::Empty;
    if (isExpired) ToastHelper::Show(LocText::Get("locid.message.captcha.token.expired"));
    // A banned token refuses the player, too, but shows no toast here.
    const bool mayQueue = !isExpired && tracking->state != TrackingTokenState::Banned;
    Main::Log("[Captcha] CheckIngame result: {} - {}", mayQueue ? "True" : "False",
              tracking->lastestIngameCode);
    return mayQueue;
}

Routine FetchCheckIngameJob::ExecuteCoroutine() {
    std::optional<ApiError> error;
    constexpr double noTimeout = -1;
    for (int attempt = 0; attempt < 3; ++attempt) {
        const Task<ActionPtr> asking =
            GameServerAPI::DispatchReducedAsync(TrackingActions::CheckIngame(captchaToken), noTimeout);
        const ActionPtr action = co_await asking;
        // Each attempt overwrites the error, so a success clears an earlier failure.
        error = action->error;
        // An outage such as 503 ends the loop early, while other errors are tried again without a
        // pause.
        const bool isServiceDown = error && error->errorCode >= 500 && error->errorCode <= 504;
        if (!error || isServiceDown) break;
    }
    const bool mayQueue = HandleResult(error);
    onCompleted(mayQueue);
}
