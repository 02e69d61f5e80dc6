#pragma once

#include "matchmaking/captcha/CaptchaToast.h"

/// Asks the player to press a button. Nobody is told whether he did.
class ToastCheckinCaptcha : public CaptchaToast {
protected:
    void OnShown() override { StartCountdown(15, 200); }
    void OnTimeOut() override { Close(); }

private:
    friend Reflection;

    void Verify() { Close(); }
};
