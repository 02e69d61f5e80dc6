#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Tells whoever shows something about an element when the pointer enters and leaves it.
class PointerListener : public Component, public IPointerEnter, public IPointerExit {
public:
    /// Called with true on the way in and false on the way out.
    void InitForHover(Callback<const PointerEvent&, bool> callback) { onHover = std::move(callback); }

    void OnPointerEnter(const PointerEvent& event) override { onHover(event, true); }
    void OnPointerExit(const PointerEvent& event) override { onHover(event, false); }

private:
    Callback<const PointerEvent&, bool> onHover;
};
