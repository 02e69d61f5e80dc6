#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// A hidden way to the brackets: five quick taps on its object.
///
///     <touch-area type="BracketHiddenEntrance" rect="…"/>
class BracketHiddenEntrance : public Component, public IPointerClick {
public:
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnabled() override;

private:
    int clickCount = 0;
    double lastClickedAt = 0; ///< by Clock::RealTime
};
