#pragma once

#include "engine/core/Component.h"

class Label;

/// Counts down in seconds: "9s", "8s".
class Countdown : public Component {
public:
    void StartCountDown(float milliseconds);

private:
    friend Reflection;
    Routine Run();

    Ref<Label> label; ///< says what the player is waiting for
    Ref<Label> value;
    float currCountdownValue = 0;
};
