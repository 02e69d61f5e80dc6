#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Moves the window that it lies in.
class DragBar : public Component, public IDrag {
public:
    void OnDrag(const PointerEvent& event) override;
};
