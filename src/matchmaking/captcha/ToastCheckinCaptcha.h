#pragma once

#include "matchmaking/captcha/CaptchaToast.h"

/// Asks the player to press a button. Whether they do has no effect.
class ToastCheckinCaptcha : public CaptchaToast {
protected:
    void OnShown() override { StartCountdown(15, 200); }
    void OnTimeOut() override { Close(); }

private:
    friend Reflection;

    void Verify() { Close(); }
};
