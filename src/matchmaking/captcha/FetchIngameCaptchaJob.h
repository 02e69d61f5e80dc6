#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>

/// Fetches and shows a captcha that the battle server has demanded (BattleCaptchaSignal). Emits the player's
/// answer as IngameCaptchaResultSignal, or the HTTP status if the captcha service is down. If the player
/// closes the captcha, or the service refuses the request, nothing is emitted.
class FetchIngameCaptchaJob : public CoroutineJob {
public:
    explicit FetchIngameCaptchaJob(std::string battleToken)
        : battleToken(std::move(battleToken)) {}

protected:
    Routine ExecuteCoroutine() override;

private:
    static void OnCaptchaAnswered(int angle);

    std::string battleToken;
};
