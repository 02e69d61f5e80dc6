#pragma once

#include <string>

class Json;

/// A slider captcha that the player has to solve before his next battle: a picture, and the piece that
/// belongs into it, as the game's server sends them.
struct CaptchaInfo {
    std::string block;
    std::string puzzle;
    int remainingTimes = -1; ///< Attempts that are left; -1 when nobody says.

    static CaptchaInfo FromJson(const Json& answer);
};
