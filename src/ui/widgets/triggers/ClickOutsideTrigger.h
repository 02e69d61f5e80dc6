#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Reports presses outside its object, and then deactivates `objectToDisable`, for instance to close a panel.
class ClickOutsideTrigger : public Component, public IPointerEnter, public IPointerExit {
public:
    Event<> onClickOutside;
    Ref<SceneObject> objectToDisable;

    void OnPointerEnter(const PointerEvent&) override { isInside = true; }
    void OnPointerExit(const PointerEvent&) override { isInside = false; }

protected:
    void OnFrame() override;
    void OnDisabled() override { isInside = false; }

private:
    bool HasOpenDropdown() const;

    bool isInside = false;
};
