#pragma once

#include <cstdint>

/// How a change spreads over its time. "In" gathers speed, "Out" loses it, "InOut" does both.
enum class Ease : std::uint8_t {
    Linear,
    // Ease.cpp counts on this order.
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce
};

/// The part of the change that is done after this part of the time, both from 0 to 1. "Back" and "Elastic"
/// go beyond on their way.
float ApplyEase(Ease ease, float time);
