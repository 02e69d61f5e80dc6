#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Dragging it moves the window that it is in.
class DragBar : public Component, public IDrag {
public:
    void OnDrag(const PointerEvent& event) override;
};
