#pragma once

#include "engine/core/Component.h"

/// Fades and locks everything below its object. An object may have several; their effects add up.
class CanvasGroup : public Component {
public:
    float GetAlpha() const { return alpha; }
    void SetAlpha(float value);

    /// Whether widgets inside can be used.
    bool isInteractable = true;
    /// Whether the pointer finds things inside.
    bool blocksPointer = true;
    /// Whether groups further up have no effect inside.
    bool ignoresParents = false;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;
    float alpha = 1;
};
