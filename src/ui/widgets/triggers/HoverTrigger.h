#pragma once

#include "ui/widgets/triggers/ActiveTrigger.h"
#include "ui/widgets/triggers/HoverListener.h"

/// Tells when the pointer comes to rest on its object and when it leaves.
class HoverTrigger : public ActiveTrigger, public HoverListener {
public:
    Event<> onHoverEnter;
    Event<> onHoverExit;

protected:
    void OnHoverChanged(bool isHovered) override;
    void OnDisabled() override;
};
