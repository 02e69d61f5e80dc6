#pragma once

/// A number that runs to its new value instead of jumping there, such as the health of a fighter. Its owner
/// advances it with the frames and shows what it has become.
class TweenedValue {
public:
    int GetCurrentValue() const { return currentValue; }
    int GetInitValue() const { return initValue; }
    int GetTargetValue() const { return targetValue; }

    /// From the present value on, at an even pace.
    void AnimateTo(int target, float seconds);
    void SetImmediate(int value);
    void Advance(float seconds);
    /// Whether it has arrived. One that was never set hasn't.
    bool IsDone() const { return duration < 0; }

private:
    int currentValue = 0;
    int initValue = 0;
    int targetValue = 0;
    float duration = 0;
    float t = 0;
};
