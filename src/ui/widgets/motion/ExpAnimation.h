#pragma once

#include "engine/core/Component.h"

class Label;
class Slider;

/// Fills a bar with the experience that a creature gained, level by level.
class ExpAnimation : public Component {
public:
    /// Shows `current`, the experience before the gain. If `run` is true, the bar starts to fill up by
    /// `gained` after `delay` seconds.
    void Init(int current, int gained, float seconds, bool run, float delay, Callback<> onComplete);
    void RunAnimation(float delay, Callback<> onComplete);

private:
    friend Reflection;

    Routine Run(float delay, Callback<> onComplete);
    /// The total experience at which the current level begins and ends. At the highest level, both are equal.
    struct Range {
        int begin;
        int end;
    };
    Range GetRange() const;
    void UpdateLevel();
    void UpdateBar();

    Ref<Slider> expBar;
    Ref<Label> tmpLevel;
    /// How many seconds a whole level takes.
    float duration = 1;
    int currentLevel = 1;
    int currentExp = 0;
    int nextExp = 0;
};
