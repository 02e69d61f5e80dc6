/*
 * Counts a toast down in unscaled time and calls the subclass's OnTimeOut at the end.
 * StartCountdown also rearms Close, which succeeds once per countdown.
 */
#include "matchmaking/captcha/CaptchaToast.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "localization/LocalizedText.h"
#include "ui/widgets/motion/CommonUIEffect.h"

REFLECT(CaptchaToast, BaseUIView) {
    FIELDS(verifyText, uiEffect);
}

void CaptchaToast::StartCountdown(float seconds, int maxOffset) {
    isClosed = false;
    lifeTime = seconds;
    const int offset = Random::Int(-maxOffset, maxOffset);
    uiEffect->GetRectTransform()->SetAnchoredPosition({0, static_cast<float>(offset)});
    uiEffect->TransitionIn();
}

void CaptchaToast::OnFrame() {
    // The initial -1 keeps a toast idle until it's started.
    if (lifeTime <= 0) return;
    lifeTime -= Clock::UnscaledDelta();
    // Adding 0.5 before the cast rounds to the nearest second: 2.6 shows "3s", 2.4 shows "2s".
    verifyText->SetTokens({fmt::format("{}s", static_cast<int>(lifeTime + 0.5f))});
    if (lifeTime <= 0) OnTimeOut();
}

bool CaptchaToast::Close() {
    if (isClosed) return false;
    isClosed = true;
    uiEffect->ClearAllEffect();
    uiEffect->TransitionOut({this, [this] { Hide(); }});
    return true;
}
