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

void CaptchaToast::Begin(float seconds, int range) {
    isClosed = false;
    lifeTime = seconds;
    uiEffect->GetRectTransform()->SetAnchoredPosition({0, static_cast<float>(Random::Int(-range, range))});
    uiEffect->TransitionIn();
}

void CaptchaToast::OnFrame() {
    if (lifeTime <= 0) return;
    lifeTime -= Clock::UnscaledDelta();
    verifyText->SetTokens({fmt::format("{}s", static_cast<int>(lifeTime + 0.5f))});
    if (lifeTime <= 0) OnTimeOut();
}

bool CaptchaToast::Close() {
    if (std::exchange(isClosed, true)) return false;
    uiEffect->ClearAllEffect();
    uiEffect->TransitionOut({this, [this] { Hide(); }});
    return true;
}
