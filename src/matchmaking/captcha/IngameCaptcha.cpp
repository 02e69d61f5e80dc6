/*
 * Starts a FetchIngameCaptchaJob with the signal's token for each BattleCaptchaSignal that arrives
 * while the component is enabled; OnDisabled has to name the same object and method as OnEnabled.
 */
#include "matchmaking/captcha/IngameCaptcha.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "matchmaking/captcha/FetchIngameCaptchaJob.h"

REFLECT(IngameCaptcha, Component) {}

void IngameCaptcha::OnEnabled() {
    SignalHub::Bind<BattleCaptchaSignal>(this, &IngameCaptcha::OnAsked);
}
void IngameCaptcha::OnDisabled() {
    SignalHub::UnBind<BattleCaptchaSignal>(this, &IngameCaptcha::OnAsked);
}

void IngameCaptcha::OnAsked(const BattleCaptchaSignal& signal) {
    std::make_shared<FetchIngameCaptchaJob>(signal.battleToken)->Start();
}
