#pragma once

#include "matchmaking/captcha/CaptchaToast.h"
#include "matchmaking/captcha/NumberCaptchaData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class Button;

/// Asks the player to tap numbers in ascending order. After too many consecutive failures, nobody can battle
/// on this device for a while; LocalPlayerProfile stores the ban.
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
    std::vector<Ref<Button>> numberPools; ///< in the order of their numbers

    int totalNumber = 0; ///< how many are left to tap
    int lastTapNumber = 0;
    bool isCorrect = true;
};
