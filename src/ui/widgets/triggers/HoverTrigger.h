#pragma once

#include "ui/widgets/triggers/ActiveTrigger.h"
#include "ui/widgets/triggers/HoverListener.h"

/// Raises events when hovering over its object starts and ends.
class HoverTrigger : public ActiveTrigger, public HoverListener {
public:
    Event<> onHoverEnter;
    Event<> onHoverExit;

protected:
    void OnHoverChanged(bool isHovered) override;
    void OnDisabled() override;
};
