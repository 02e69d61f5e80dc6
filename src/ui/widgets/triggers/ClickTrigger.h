#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/widgets/triggers/ActiveTrigger.h"

/// Reports clicks on an object that isn't a button.
class ClickTrigger : public ActiveTrigger, public IPointerClick {
public:
    Event<> onClick;

    void OnPointerClick(const PointerEvent&) override { onClick(); }
};
