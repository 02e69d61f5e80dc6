#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/ui/PointerEvents.h"

class Graphic;

/// What all widgets that can be touched have in common: whether the player may use them, and how they show
/// what he does. A pressed one shows its sprite's sibling, such as "ui/button/primary-pressed" for
/// "ui/button/primary", where there is one; the rest is told by tints.
class Selectable : public Component,
                   public IPointerEnter,
                   public IPointerExit,
                   public IPointerDown,
                   public IPointerUp,
                   public ISelect,
                   public IKeyInput {
public:
    enum class State { Normal, Selected, Hover, Pressed, Disabled };

    /// Its own switch for the player.
    bool IsInteractable() const { return isInteractable; }
    void SetInteractable(bool value);
    /// Whether the player can use it now: switched on, interactable, and so are the groups around it.
    bool IsUsable() const;

    State GetState() const { return state; }
    Event<State> onStateChanged;

    /// What shows the state; the graphic on its own object when unset.
    Ref<Graphic> stateGraphic;
    /// While false, others show the state.
    bool showsState = true;
    Color hoverTint = {0.96f, 0.96f, 0.96f, 1};
    Color pressedTint = {0.9f, 0.9f, 0.9f, 1};
    Color selectedTint;
    Color disabledTint = {0.78f, 0.78f, 0.78f, 0.6f};

    /// For a click; see IPointerClick. Not for what closes, shows more or tries again.
    bool needsRest = true;

    /// Whether the arrow keys take the selection from here to the nearest other one that says so.
    bool followsArrows = false;

    /// What it shows may have changed, also by what surrounds it.
    void Refresh();

    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    bool OnKeyInput(const InputEvent& event) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

    /// The name of the sprite to show instead of the graphic's own in the present state.
    virtual std::string GetSpriteName(const std::string& own) const;
    /// Where an arrow key points; nowhere for other keys.
    static Vec2 DirectionOf(Key key);

private:
    friend Reflection;

    State FindState() const;
    void SetState(State next);
    void ShowState();
    Selectable* FindNeighbour(Vec2 direction) const;

    bool isInteractable = true;
    State state = State::Normal;
    int pointersOver = 0;
    int pointersDown = 0;
    bool isSelected = false;
    bool isShadedWhole = false;
};
