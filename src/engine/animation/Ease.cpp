#include "engine/animation/Ease.h"

#include "engine/core/Reflect.h"

#include <cmath>
#include <numbers>

REFLECT(Ease) {
    VALUES(Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
           InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc,
           OutCirc, InOutCirc, InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce,
           OutBounce, InOutBounce);
}

namespace {

constexpr float pi = std::numbers::pi_v<float>;

template <int Power>
float InPower(float t) {
    float result = t;
    for (int i = 1; i < Power; ++i) result *= t;
    return result;
}

float InSine(float t) {
    return 1 - std::cos(t * pi / 2);
}

float InExpo(float t) {
    return t <= 0 ? 0 : std::exp2(10 * (t - 1));
}

float InCirc(float t) {
    return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
}

/// First moves backwards by a tenth of the way.
float InBack(float t) {
    constexpr float pull = 1.70158f;
    return t * t * ((pull + 1) * t - pull);
}

float InElastic(float t) {
    if (t <= 0 || t >= 1) return t;
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f);
}

/// A ball that falls and bounces three times, each time a quarter as high, played in reverse.
float InBounce(float t) {
    constexpr float fall = 2.75f;
    const float x = (1 - t) * fall;
    const float middle = x < 1 ? 0 : x < 2 ? 1.5f : x < 2.5f ? 2.25f : 2.625f;
    const float floor = x < 1 ? 0 : x < 2 ? 0.75f : x < 2.5f ? 0.9375f : 0.984375f;
    return 1 - ((x - middle) * (x - middle) + floor);
}

/// Every ease but the linear one has three variants: in, out, in-out.
constexpr float (*families[])(float) = {InSine, InPower<2>, InPower<3>, InPower<4>, InPower<5>,
                                        InExpo, InCirc,     InBack,     InElastic,  InBounce};

} // namespace

float ApplyEase(Ease ease, float time) {
    if (ease == Ease::Linear) return time;
    // After Linear, each family has three eases in a row: InSine, OutSine, InOutSine and so on.
    const int number = static_cast<int>(ease) - 1;
    const auto in = families[number / 3];
    switch (number % 3) {
    case 0: // In
        return in(time);
    case 1: // Out
        return 1 - in(1 - time);
    default: // InOut
        return time < 0.5f ? in(time * 2) / 2 : 1 - in(2 - time * 2) / 2;
    }
}
