#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Reports when the pointer enters and leaves its object, for code that shows something about the object.
class PointerListener : public Component, public IPointerEnter, public IPointerExit {
public:
    /// `callback` gets true when the pointer enters the object, and false when it leaves.
    void InitForHover(Callback<const PointerEvent&, bool> callback) { onHover = std::move(callback); }

    void OnPointerEnter(const PointerEvent& event) override { onHover(event, true); }
    void OnPointerExit(const PointerEvent& event) override { onHover(event, false); }

private:
    Callback<const PointerEvent&, bool> onHover;
};
