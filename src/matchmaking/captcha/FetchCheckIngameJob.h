#pragma once

#include "app/kit/CoroutineJob.h"

#include <string>

/// Asks the tracking service before a battle whether it still believes that a person is playing. The
/// callback gets true if the player may queue. If not, the job has already shown the reason, except for a
/// ban, which BannedComponent shows.
///
///     const Callback<bool> onChecked(this, &FightButton::OnChecked);
///     std::make_shared<FetchCheckIngameJob>(tracking->trackingToken, onChecked)->Start();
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
