/*
 * Derives one hovered state from the number of pointers over the object and from whether the mouse
 * button is down, and reports only its changes. Pointer events and the release of the button
 * update these values and then call Refresh. A derived class must also be a Component, or the cast
 * for starting the routine throws.
 */
#include "ui/widgets/triggers/HoverListener.h"

#include "engine/ui/Input.h"

#include <algorithm>

static constexpr int mouse = 0;

static bool IsMouseHeld() {
    return std::ranges::any_of(Input::GetTouches(), [](const Input::Touch& touch) {
        return touch.finger == mouse && touch.phase != Input::Touch::Phase::Ended;
    });
}

void HoverListener::Refresh() {
    const bool wasHovered = isHovered;
    isHovered = pointersOver > 0 && !isMouseDown;
    if (isHovered != wasHovered) OnHoverChanged(isHovered);
}

void HoverListener::OnPointerEnter(const PointerEvent&) {
    ++pointersOver;
    Refresh();
}

void HoverListener::OnPointerExit(const PointerEvent&) {
    // An exit can follow after ForgetHover has already reset the count, so it stops at 0.
    pointersOver = std::max(pointersOver - 1, 0);
    Refresh();
}

void HoverListener::OnPotentialDrag(const PointerEvent& event) {
    if (event.pointer != mouse || isMouseDown) return;
    isMouseDown = true;
    Refresh();
    // Only the object that handles the press is notified when it ends, so wait for that here.
    dynamic_cast<Component&>(*this).StartRoutine(AwaitRelease());
}

Routine HoverListener::AwaitRelease() {
    co_await Until([] { return !IsMouseHeld(); });
    isMouseDown = false;
    Refresh();
}

void HoverListener::ForgetHover() {
    pointersOver = 0;
    isMouseDown = false;
    isHovered = false;
}
