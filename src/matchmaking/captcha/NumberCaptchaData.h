#pragma once

#include "app/constants/GameConstants.h"

/// The data for ToastNumberCaptcha.
struct NumberCaptchaData {
    int totalNumber = GameConstants::NumberCaptcha::TrialTotalNumber;
    int trialTimeout = GameConstants::NumberCaptcha::TrialTimeout; ///< in seconds; lower values count as 10
};
