#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>

/// Asks the tracking service before a battle whether it still believes that a person is playing. The result
/// is whether the player may queue; if not, he has been told why, but for a ban, which the home shows anyway.
///
///     std::make_shared<FetchCheckIngameJob>(tracking->trackingToken, Callback<bool>(this,
///     &ArenaButton::Queue))
///         ->Start();
class FetchCheckIngameJob : public CoroutineJob {
public:
    FetchCheckIngameJob(std::string captchaToken, Callback<bool> onCompleted)
        : captchaToken(std::move(captchaToken))
        , onCompleted(std::move(onCompleted)) {}

protected:
    Routine ExecuteCoroutine() override;

private:
    std::string captchaToken;
    Callback<bool> onCompleted;
};
