#pragma once

#include <cstdint>

/// How a change is distributed over time. "In" starts slowly, "Out" ends slowly, "InOut" does both.
enum class Ease : std::uint8_t {
    Linear,
    // Ease.cpp relies on this order.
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

/// Converts the elapsed fraction of the time to the completed fraction of the change, both from 0 to 1.
/// "Back" and "Elastic" leave this range during the change.
float ApplyEase(Ease ease, float time);
