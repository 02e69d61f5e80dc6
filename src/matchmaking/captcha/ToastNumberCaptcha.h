#pragma once

#include "matchmaking/captcha/CaptchaToast.h"
#include "matchmaking/captcha/NumberCaptchaData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class Button;

/// Asks the player to tap numbers in their order. Who fails too often in a row can't battle on this device
/// for a while, which LocalPlayerProfile notes.
class ToastNumberCaptcha : public ViewOf<NumberCaptchaData, CaptchaToast> {
protected:
    void OnBeforeShow(const NumberCaptchaData& data) override;
    void OnTimeOut() override { SetAnswer(false); }

private:
    friend Reflection;

    void ShowNumbers(int count);
    void OnNumberTapped(int number);
    void SetAnswer(bool isRight);

    Ref<LocalizedText> hintText;
    Ref<Button> sampleNumberButton;
    std::vector<Ref<Button>> numberPools; ///< the button of 1 first

    int totalNumber = 0; ///< those still to tap
    int lastTapNumber = 0;
    bool isCorrect = true;
};
