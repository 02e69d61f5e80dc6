#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"
#include "ui/loading/BaseBoostrapScene.h"

#include <cstdint>

class BaseUIView;
struct ServerTimeSignal;

/// Renews the token that proves to the server that a human is playing. Each time the server reports its time,
/// this checks in with the tracking service if necessary, and shows a captcha if the service asks for one.
class HomeTrackingCheckin : public Component, public IBootstrapLauncher {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void TryCheckin(const ServerTimeSignal& time);
    /// Whether a request is running, or the player is solving a captcha.
    bool IsBusy() const;
    /// Whether enough time has passed since the last check-in.
    bool IsPauseOver(std::int64_t now) const;

    void SendCheckin();
    void OnCheckinDone(const ActionPtr& action);
    void ShowCaptcha(int remain);
    void SubmitCaptcha(int result);
    void OnCaptchaSubmitted(const ActionPtr& action);
    void OnError(const ApiError& error);

    bool awaitsResponse = false;
    Ref<BaseUIView> captcha;
    bool isInternalServerError = false;
    std::int64_t lastCheckin = 0; ///< in Unix seconds, by the server's clock
    int retry = 0;                ///< number of check-ins since the last successful one
};
