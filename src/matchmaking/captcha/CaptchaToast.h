#pragma once

#include "ui/framework/BaseUIView.h"

class CommonUIEffect;
class LocalizedText;

/// Base of the toasts that check whether a person is playing. The player has to respond within a few seconds.
/// Each toast appears at a random height, so that bots can't predict where to tap.
class CaptchaToast : public BaseUIView {
protected:
    void OnFrame() override;

    /// Shows the toast for this many seconds, at most `maxOffset` above or below the centre.
    void StartCountdown(float seconds, int maxOffset);
    /// Hides the toast. Returns false if it has been closed already.
    bool Close();

    virtual void OnTimeOut() = 0;

private:
    friend Reflection;

    Ref<LocalizedText> verifyText; ///< the remaining seconds
    Ref<CommonUIEffect> uiEffect;  ///< animates showing and hiding

    float lifeTime = -1;
    bool isClosed = false;
};
