#pragma once

#include "engine/ui/Selectable.h"

/// A widget that can be clicked, or pressed with Return while it is selected.
class Button : public Selectable, public IPointerClick, public ISubmit {
public:
    Event<> onClick;

    /// Does the same as a click by the player. Does nothing if the button can't be used.
    void Click();

    void OnPointerClick(const PointerEvent&) override { Click(); }
    bool IgnoresHastyInput() const override { return needsRest; }
    void OnSubmit() override { Click(); }
};
