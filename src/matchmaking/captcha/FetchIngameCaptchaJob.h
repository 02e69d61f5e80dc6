#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>

/// The battle server wants a captcha solved (BattleCaptchaSignal): this fetches and shows it. The answer, or
/// the status of a captcha service that is down, goes out as IngameCaptchaResultSignal; without either
/// nothing does.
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
