#pragma once

#include "engine/ui/Selectable.h"

/// A widget that does something when it is clicked, or when Return is pressed while it is selected.
class Button : public Selectable, public IPointerClick, public ISubmit {
public:
    Event<> onClick;

    /// The same as a click of the player: nothing when he couldn't.
    void Click();

    void OnPointerClick(const PointerEvent&) override { Click(); }
    bool NeedsRest() const override { return needsRest; }
    void OnSubmit() override { Click(); }
};
