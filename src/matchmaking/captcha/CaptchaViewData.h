#pragma once

#include "engine/core/Callback.h"

#include <string>

/// With what the RotateCaptchaView is shown.
struct CaptchaViewData {
    /// The puzzle, a PNG or JPEG in Base64. There may be something before it that ends with a comma.
    std::string ImageBase64;
    /// Told the angle by which the player turned the picture, in degrees counter-clockwise from 0 to 330.
    Callback<int> OnCompleled;
    /// Wrong answers that are left before the player has to take a break.
    int Remain = 999;
};
