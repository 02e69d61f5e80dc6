#pragma once

#include <SDL_timer.h>

#include <cstdint>
#include <cstdlib>
#include <string>

/// Selects SDL's dummy device before the first sound. So the tests also run on machines without a sound card.
inline const bool hasSoundDevice = setenv("SDL_AUDIODRIVER", "dummy", 1) == 0;

/// Waits until SDL's clock has passed its first millisecond, because SDL ignores a pause at time 0. Only
/// tests start sounds that early.
inline const bool isClockRunning = [] {
    SDL_GetTicks();
    SDL_Delay(2);
    return true;
}();

/// Returns a silent WAV file. Tests distinguish such files by their length.
inline std::string Silence(std::uint32_t seconds) {
    const auto number = [](std::uint32_t value, int bytes) {
        std::string text;
        for (; bytes > 0; --bytes, value >>= 8) text += static_cast<char>(value & 255);
        return text;
    };
    constexpr std::uint32_t rate = 44100;
    const std::uint32_t size = seconds * rate * 4;
    return "RIFF" + number(size + 36, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(2, 2) +
           number(rate, 4) + number(rate * 4, 4) + number(4, 2) + number(16, 2) + "data" + number(size, 4) +
           std::string(size, '\0');
}
