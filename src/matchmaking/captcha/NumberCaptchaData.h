#pragma once

#include "app/constants/GameConstants.h"

/// With what the ToastNumberCaptcha is shown.
struct NumberCaptchaData {
    int totalNumber = GameConstants::NumberCaptcha::TrialTotalNumber;
    int trialTimeout = GameConstants::NumberCaptcha::TrialTimeout; ///< In seconds, at least 10.
};
