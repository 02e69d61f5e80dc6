#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Makes the figure on its object, or on one below, more lively: it leaps in from the side, plays another
/// idle animation now and then, and cheers when it is clicked.
class LivelyFigure : public Component, public IPointerClick {
public:
    /// Makes the figure leap in as soon as it has been created. Call this again if another one replaces it.
    void LeapIn() { isLeapPending = true; }

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    void PlayOnce(std::string_view animation);
    void StartLeap();
    Routine PlayRandomIdles();

    bool isLeapPending = true;
};
