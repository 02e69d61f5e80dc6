#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/PointerEvents.h"

/// Tells what the pointer does on its object, for code that isn't a component there. Lists around it still
/// scroll, since it asks for no drags.
class EventTrigger : public Component,
                     public IPointerEnter,
                     public IPointerExit,
                     public IPointerDown,
                     public IPointerUp {
public:
    enum class Kind { PointerEnter, PointerExit, PointerDown, PointerUp };

    /// After those that are there already.
    void AddEntry(Kind kind, Callback<> action);

    void OnPointerEnter(const PointerEvent&) override { onPointerEnter(); }
    void OnPointerExit(const PointerEvent&) override { onPointerExit(); }
    void OnPointerDown(const PointerEvent&) override { onPointerDown(); }
    void OnPointerUp(const PointerEvent&) override { onPointerUp(); }

private:
    friend Reflection;

    Event<> onPointerEnter;
    Event<> onPointerExit;
    Event<> onPointerDown;
    Event<> onPointerUp;
};
