#pragma once

#include "ui/framework/BaseUIView.h"

class CommonUIEffect;
class LocalizedText;

/// The base of the toasts in which the player shows within some seconds that he is there. Each comes at
/// another height, where no machine expects it.
class CaptchaToast : public BaseUIView {
protected:
    void OnFrame() override;

    /// `maxOffset` is how far it may lie from the middle.
    void StartCountdown(float seconds, int maxOffset);
    /// True only for the first time since it began: the toast goes then.
    bool Close();

    virtual void OnTimeOut() = 0;

private:
    friend Reflection;

    Ref<LocalizedText> verifyText; ///< the seconds that are left
    Ref<CommonUIEffect> uiEffect;  ///< how it comes and goes

    float lifeTime = -1;
    bool isClosed = false;
};
