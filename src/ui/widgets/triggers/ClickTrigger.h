#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/widgets/triggers/ActiveTrigger.h"

/// Tells of clicks on what isn't a button.
class ClickTrigger : public ActiveTrigger, public IPointerClick {
public:
    Event<> onClick;

    void OnPointerClick(const PointerEvent&) override { onClick(); }
};
