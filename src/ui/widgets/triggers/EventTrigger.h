#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/PointerEvents.h"

/// Reports pointer events to code that isn't a component of the same object. Lists around it still scroll,
/// since it doesn't handle drags.
class EventTrigger : public Component,
                     public IPointerEnter,
                     public IPointerExit,
                     public IPointerDown,
                     public IPointerUp {
public:
    enum class Kind { PointerEnter, PointerExit, PointerDown, PointerUp };

    /// Adds a listener after the existing ones.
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
