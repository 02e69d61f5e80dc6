/*
 * Gets one picture puzzle for a battle server's demand and sends the outcome back through
 * SignalHub. ExecuteCoroutine asks up to three times, then hands the picture to the RotateCaptcha
 * view, which calls OnCaptchaAnswered with the angle. Angle and HTTP status share the signal's one
 * number: angles from that view stay below 360, while only statuses from 500 on are emitted.
 */
#include "matchmaking/captcha/FetchIngameCaptchaJob.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/ViewNames.h"
#include "engine/core/Task.h"
#include "matchmaking/captcha/CaptchaViewData.h"
#include "store/GameServerAPI.h"
#include "store/actions/TrackingActions.h"
#include "ui/framework/UIManager.h"

/// The captcha service needs the account's token instead of the game's.
static ActionPtr AskForPuzzle(const std::string& battleToken) {
    ActionPtr action = TrackingActions::IngameCaptcha(battleToken);
    action->accessTokenType = StoreAction::TokenKind::Account;
    return action;
}

Routine FetchIngameCaptchaJob::ExecuteCoroutine() {
    constexpr double timeout = 10; // seconds
    ActionPtr action;
    int status = 0; // HTTP status of the error
    for (int attempt = 1; attempt <= 3; ++attempt) {
        const Task<ActionPtr> asking = GameServerAPI::DispatchCustomAsync(AskForPuzzle(battleToken), timeout);
        action = co_await asking;
        status = action->error ? action->error->status : 0;
        const bool isServiceDown = status >= 500 && status <= 504;
        if (!action->error || isServiceDown) break;
        // Errors other than 500 to 504 are tried again, after pauses of 1 and 2 seconds; a third
        // failure also waits 3 seconds before the job goes on.
        co_await UnscaledSeconds(attempt);
    }
    if (status >= 500) SignalHub::Emit(IngameCaptchaResultSignal{status});
    if (action->error || action->answer["code"].Text() != "ok") co_return;

    const CaptchaViewData puzzle{action->answer["image"].Text(), &FetchIngameCaptchaJob::OnCaptchaAnswered};
    const Ref<BaseUIView> view = UIManager::Instance()->Show(
        ViewNames::RotateCaptcha, {.layerType = LayerType::Toast, .initData = puzzle});
    co_await Until([&] { return !view || !view->IsActive(); });
}

void FetchIngameCaptchaJob::OnCaptchaAnswered(int angle) {
    SignalHub::Emit(IngameCaptchaResultSignal{angle});
}
