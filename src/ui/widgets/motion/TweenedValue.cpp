/*
 * Interpolates an integer over time. A positive duration means that it is moving, and -1 that it
 * has arrived.
 */
#include "ui/widgets/motion/TweenedValue.h"

void TweenedValue::AnimateTo(int target, float seconds) {
    initValue = currentValue;
    targetValue = target;
    t = 0;
    duration = seconds;
}

void TweenedValue::SetImmediate(int value) {
    currentValue = value;
    initValue = value;
    targetValue = value;
    duration = -1;
}

void TweenedValue::Advance(float seconds) {
    if (duration <= 0) return;
    t += seconds;
    if (t >= duration) {
        currentValue = targetValue;
        duration = -1; // done
        return;
    }
    const auto from = static_cast<float>(initValue);
    const auto to = static_cast<float>(targetValue);
    // From 100 to 50 in 2 s, t = 0.5 gives 87.5, which is cut to 87.
    currentValue = static_cast<int>(t * (to - from) / duration + from);
}
