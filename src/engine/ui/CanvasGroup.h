#pragma once

#include "engine/core/Component.h"

/// Fades its object and everything below it, or makes the widgets there unusable. An object may have several
/// groups, whose effects are combined.
class CanvasGroup : public Component {
public:
    float GetAlpha() const { return alpha; }
    void SetAlpha(float value);

    /// Whether the player can use the widgets inside.
    bool IsInteractable() const { return isInteractable; }
    void SetInteractable(bool value);
    /// Whether the pointer can hit the graphics inside. If not, it hits what is behind them.
    bool blocksPointer = true;
    /// Whether the objects inside are unaffected by groups further up.
    bool ignoresParents = false;

    /// The combined effect of all groups on the object and its parents.
    static bool AllowsUse(const SceneObject* object);
    static bool AllowsPointer(const SceneObject* object);
    static float GetTotalAlpha(const SceneObject* object);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;
    float alpha = 1;
    bool isInteractable = true;
};
