/*
 * Turns pointer and selection events into one visible state. The handlers update a counter or a
 * flag and call Refresh, which derives the state anew, stores it and shows it by a tint or a
 * sprite. Listeners are told only if it differs from the one before. Arrow keys take another path:
 * they search for the best usable widget in their direction and select it.
 */
#include "engine/ui/Selectable.h"

#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"

REFLECT(Selectable, Component) {
    PROPERTY(isInteractable, IsInteractable, SetInteractable);
    OPTIONAL(stateGraphic);
    FIELDS(showsState, hoverTint, pressedTint, selectedTint, disabledTint, needsRest, followsArrows);
}

void Selectable::SetInteractable(bool value) {
    if (value == isInteractable) return;
    isInteractable = value;
    Refresh();
}

bool Selectable::IsUsable() const {
    return isInteractable && IsActiveAndEnabled() && CanvasGroup::AllowsUse(GetObject());
}

// The first match wins. A press shows only while a pointer is also over the widget: after a finger
// has slid off, pointersDown is 1 but pointersOver is 0, so the result is Selected or Normal.
Selectable::State Selectable::FindState() const {
    if (!IsUsable()) return State::Disabled;
    if (pointersDown > 0 && pointersOver > 0) return State::Pressed;
    if (pointersOver > 0) return State::Hover;
    return isSelected ? State::Selected : State::Normal;
}

void Selectable::Refresh() {
    if (IsActiveAndEnabled()) SetState(FindState());
}

void Selectable::SetState(State next) {
    // Stored first, because ShowState and GetSpriteName read it. The state is shown even if it is
    // the same, since the tints or the graphic may have changed.
    const State before = std::exchange(state, next);
    ShowState();
    if (next != before) onStateChanged(next);
}

std::string Selectable::GetSpriteName(const std::string& own) const {
    return state == State::Pressed ? own + "-pressed" : own;
}

/// Tints all parts of a widget, but not the widgets inside it.
static void ShadeParts(const SceneObject& object, const Color& shade) {
    for (const SceneObject* part : object.GetChildren()) {
        if (part->GetComponent<Selectable>()) continue;
        if (auto* graphic = part->GetComponent<Graphic>()) graphic->SetShade(shade);
        ShadeParts(*part, shade);
    }
}

void Selectable::ShowState() {
    Graphic* shown = stateGraphic ? stateGraphic.Get() : GetComponent<Graphic>();
    if (!shown || !showsState) return;
    const Color tints[] = {{}, selectedTint, hoverTint, pressedTint, disabledTint}; // in the order of State
    Color tint = tints[static_cast<int>(state)];
    // A disabled control is shaded as a whole, including its texts.
    const bool isDisabled = state == State::Disabled;
    // The parts are shaded only on entering or leaving Disabled. This has to come before the last
    // SetShade, since the shown graphic can be one of the parts: from Disabled to Hover, it is
    // first reset and then gets hoverTint.
    if (isShadedWhole != isDisabled) {
        isShadedWhole = isDisabled;
        ShadeParts(*GetObject(), isDisabled ? disabledTint : Color());
    }
    if (auto* image = dynamic_cast<Image*>(shown); image && image->GetSprite()) {
        const std::string& usualName = image->GetSprite()->name;
        const std::string stateName = GetSpriteName(usualName);
        const auto stateSprite = stateName == usualName ? nullptr : SpriteCatalogue::Find(stateName);
        image->SetOverrideSprite(stateSprite);
        // Without such a sprite, pressedTint stays in use.
        if (stateSprite && stateName.ends_with("-pressed")) tint = {}; // the sprite itself shows the press
    }
    shown->SetShade(tint);
}

void Selectable::OnEnabled() {
    Refresh();
}

void Selectable::OnDisabled() {
    pointersOver = 0;
    pointersDown = 0;
    isSelected = false;
    // Doesn't go through Refresh, which could skip the change or end in Disabled.
    SetState(State::Normal);
}

void Selectable::OnParentChanged() {
    Refresh();
}

void Selectable::OnPointerEnter(const PointerEvent&) {
    ++pointersOver;
    Refresh();
}
void Selectable::OnPointerExit(const PointerEvent&) {
    // OnDisabled may have cleared the count while a pointer was still over the widget. At -1, the
    // next enter would only bring it back to 0, and the hover wouldn't show.
    pointersOver = std::max(pointersOver - 1, 0);
    Refresh();
}
void Selectable::OnPointerDown(const PointerEvent&) {
    ++pointersDown;
    Refresh();
}
void Selectable::OnPointerUp(const PointerEvent&) {
    pointersDown = std::max(pointersDown - 1, 0);
    Refresh();
}
void Selectable::OnSelect() {
    isSelected = true;
    Refresh();
}
void Selectable::OnDeselect() {
    isSelected = false;
    Refresh();
}

// Returns true only if the key has found a widget to select.
bool Selectable::OnKeyInput(const InputEvent& event) {
    if (!followsArrows || event.type != InputEvent::Type::KeyDown) return false;
    const Vec2 direction = DirectionOf(event.key);
    Selectable* next = direction == Vec2() ? nullptr : FindNeighbour(direction);
    if (next) EventSystem::Select(next->GetObject());
    return next;
}

Vec2 Selectable::DirectionOf(Key key) {
    switch (key) {
    case Key::Left:
        return {-1, 0};
    case Key::Right:
        return {1, 0};
    case Key::Up:
        return {0, 1};
    case Key::Down:
        return {0, -1};
    default:
        return {};
    }
}

Selectable* Selectable::FindNeighbour(Vec2 direction) const {
    const auto middleOf = [](const Selectable& one) {
        return one.GetRectTransform() ? one.GetRectTransform()->GetWorldRect().Center()
                                      : one.GetTransform()->GetPosition();
    };
    Selectable* nearest = nullptr;
    float shortest = 0;
    for (Selectable* other : Scenes::FindComponents<Selectable>()) {
        if (other == this || !other->followsArrows || !other->IsUsable()) continue;
        const Vec2 way = middleOf(*other) - middleOf(*this);
        // The direction has length 1, so this is the way along it, and the cross product below is
        // the way to the side. Going right, a widget at (100, 0) counts as 100 and one at (60, 30)
        // as 60 + 2 * 30 = 120, so the first wins although the second is closer.
        const float ahead = Dot(way, direction);
        if (ahead <= 0) continue;
        // Prefers widgets that are straight ahead to those at the side.
        const float distance = ahead + 2 * std::abs(Cross(way, direction));
        if (nearest && distance >= shortest) continue;
        nearest = other;
        shortest = distance;
    }
    return nearest;
}
