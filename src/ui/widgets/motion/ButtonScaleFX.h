#pragma once

#include "ui/widgets/triggers/ButtonEventTrigger.h"

/// A button that gets a little smaller while it is pressed.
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
    /// In a second.
    float scaleSpeed = 1;
};
