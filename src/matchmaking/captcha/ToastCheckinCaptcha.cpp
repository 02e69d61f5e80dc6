/*
 * Makes the private Verify reachable through reflection, for the layout's button.
 */
#include "matchmaking/captcha/ToastCheckinCaptcha.h"

#include "engine/core/Reflect.h"

REFLECT(ToastCheckinCaptcha, CaptchaToast) {
    METHODS(Verify);
}
