#pragma once

#include <string>

class Json;

/// A slider captcha that the player has to solve before the next battle. It consists of a picture and the
/// piece that is missing in it, as sent by the game server.
struct CaptchaInfo {
    std::string block;
    std::string puzzle;
    int remainingTimes = -1; ///< number of attempts left; -1 if it isn't known

    static CaptchaInfo FromJson(const Json& answer);
};
