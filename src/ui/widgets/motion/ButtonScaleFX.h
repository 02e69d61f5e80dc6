#pragma once

#include "ui/widgets/triggers/ButtonEventTrigger.h"

/// Makes the button on its object shrink a little while it is pressed.
class ButtonScaleFX : public ButtonEventTrigger {
protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnStateChanged(State state) override;

private:
    friend Reflection;

    float currentScale = 1;
    float targetScale = 1;
    /// The change of scale per second.
    float scaleSpeed = 1;
};
