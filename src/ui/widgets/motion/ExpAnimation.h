#pragma once

#include "engine/core/Component.h"

class Label;
class Slider;

/// Fills a bar with the experience that a creature gained, level by level.
class ExpAnimation : public Component {
public:
    /// Shows what it had. With `run` the rest follows after the delay.
    void Init(int current, int gained, float seconds, bool run, float delay, Callback<> onComplete);
    void RunAnimation(float delay, Callback<> onComplete);

private:
    friend Reflection;

    Routine Run(float delay, Callback<> onComplete);
    /// What the present level begins and ends with. At the highest both are the same.
    struct Range {
        int begin;
        int end;
    };
    Range GetRange() const;
    void UpdateLevel();
    void UpdateBar();

    Ref<Slider> expBar;
    Ref<Label> tmpLevel;
    /// Seconds for a whole level.
    float duration = 1;
    int currentLevel = 1;
    int currentExp = 0;
    int nextExp = 0;
};
