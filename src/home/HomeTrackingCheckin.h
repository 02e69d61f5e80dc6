#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"
#include "ui/loading/BaseBoostrapScene.h"

#include <cstdint>

class BaseUIView;
struct ServerTimeSignal;

/// Keeps the proof fresh that a person is playing. Whenever the server tells its time, it checks in if that
/// is due, and the player solves a captcha if he is asked to.
class HomeTrackingCheckin : public Component, public IBootstrapLauncher {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void TryCheckin(const ServerTimeSignal& time);
    /// A request is on its way, or the player is solving a captcha.
    bool IsBusy() const;
    /// Whether enough time has passed since the last check-in.
    bool IsPauseOver(std::int64_t now) const;

    void SendCheckin();
    void OnCheckinDone(const ActionPtr& action);
    void ShowCaptcha(int remain);
    void SubmitCaptcha(int result);
    void OnCaptchaSubmitted(const ActionPtr& action);
    /// Notes how the service does.
    void OnError(const ApiError& error);

    bool awaitsResponse = false; ///< for an answer
    Ref<BaseUIView> captcha;
    bool isInternalServerError = false;
    std::int64_t lastCheckin = 0; ///< In Unix seconds of the server.
    int retry = 0;                ///< Check-ins since the last that succeeded.
};
