#pragma once

#include "engine/core/Component.h"

/// Fades and locks everything below its object. An object may have several; their effects add up.
class CanvasGroup : public Component {
public:
    float GetAlpha() const { return alpha; }
    void SetAlpha(float value);

    /// Whether widgets inside can be used.
    bool IsInteractable() const { return isInteractable; }
    void SetInteractable(bool value);
    /// Whether the pointer finds things inside.
    bool blocksPointer = true;
    /// Whether groups further up have no effect inside.
    bool ignoresParents = false;

    /// What the groups on the object and above it say together.
    static bool AllowsUse(const SceneObject* object);
    static bool AllowsPointer(const SceneObject* object);
    static float GetWholeAlpha(const SceneObject* object);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;
    float alpha = 1;
    bool isInteractable = true;
};
