#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Gives the figure on its object, or on one below, a mind of its own: now and then it does something else
/// than standing there, and it is glad when it is touched. It comes in a leap.
class LivelyFigure : public Component, public IPointerClick {
public:
    /// For another figure in its place, too. One that is still on its way is waited for.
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
