#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/ui/PointerEvents.h"

class Graphic;

/// Base of all widgets that the player can touch: knows whether they can be used, and shows their state. If
/// there is a sprite for the pressed state, such as "ui/button/primary-pressed" for "ui/button/primary", the
/// widget shows it while it is pressed. All other states are shown by tints.
class Selectable : public Component,
                   public IPointerEnter,
                   public IPointerExit,
                   public IPointerDown,
                   public IPointerUp,
                   public ISelect,
                   public IKeyInput {
public:
    enum class State { Normal, Selected, Hover, Pressed, Disabled };

    /// Whether the widget itself may be used. A group around it can still prevent that; see IsUsable.
    bool IsInteractable() const { return isInteractable; }
    void SetInteractable(bool value);
    /// Whether the player can use it now: it and the groups around it must be active and interactable.
    bool IsUsable() const;

    State GetState() const { return state; }
    Event<State> onStateChanged;

    /// The graphic that shows the state; the one on its own object if unset.
    Ref<Graphic> stateGraphic;
    /// If false, the state is shown by other components.
    bool showsState = true;
    Color hoverTint = {0.96f, 0.96f, 0.96f, 1};
    Color pressedTint = {0.9f, 0.9f, 0.9f, 1};
    Color selectedTint;
    Color disabledTint = {0.78f, 0.78f, 0.78f, 0.6f};

    /// Whether clicks are ignored if they come too soon; see IPointerClick::IgnoresHastyInput. False for
    /// buttons that only close, show more or retry.
    bool needsRest = true;

    /// Whether the arrow keys can move the selection from this widget to other such widgets, and back.
    bool followsArrows = false;

    /// Call this if the widget's state may have changed, for instance because of a group around it.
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

    /// The name of the sprite that shows the current state in place of `own`, the graphic's normal one.
    virtual std::string GetSpriteName(const std::string& own) const;
    /// The direction of an arrow key; zero for other keys.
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
