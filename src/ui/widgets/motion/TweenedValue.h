#pragma once

/// A number that moves gradually to a new value instead of jumping there, such as a fighter's health. Its
/// owner calls Advance in each frame and shows the current value.
class TweenedValue {
public:
    int GetCurrentValue() const { return currentValue; }
    int GetInitValue() const { return initValue; }
    int GetTargetValue() const { return targetValue; }

    /// Moves linearly from the current value to `target`.
    void AnimateTo(int target, float seconds);
    void SetImmediate(int value);
    void Advance(float seconds);
    /// Whether the target is reached. False if no value has ever been set.
    bool IsDone() const { return duration < 0; }

private:
    int currentValue = 0;
    int initValue = 0;
    int targetValue = 0;
    float duration = 0;
    float t = 0;
};
