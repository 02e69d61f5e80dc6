#pragma once

#include "engine/core/Callback.h"

#include <string>

/// The data for RotateCaptchaView.
struct CaptchaViewData {
    /// The puzzle, a PNG or JPEG in Base64, optionally as a data URL.
    std::string ImageBase64;
    /// Called with the angle by which the player has turned the picture: 0 to 330 degrees counter-clockwise.
    Callback<int> OnCompleled;
    /// Number of wrong answers left before the player is banned for a while.
    int Remain = 999;
};
