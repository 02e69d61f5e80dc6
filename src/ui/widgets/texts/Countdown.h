#pragma once

#include "engine/core/Component.h"

class Label;

/// Counts seconds down: "9s", "8s".
class Countdown : public Component {
public:
    void StartCountDown(float milliseconds);

private:
    friend Reflection;
    Routine Run();

    Ref<Label> label; ///< what is being waited for
    Ref<Label> value;
    float currCountdownValue = 0;
};
