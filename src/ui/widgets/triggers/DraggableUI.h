#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Math.h"
#include "engine/ui/PointerEvents.h"

#include <string>

class RectTransform;
class Selectable;

/// Lets the player drag a thing to the upper or the lower edge of its parent. With a key its place outlives
/// the run:
///
///     <icon-button type="DraggableUI" save-key="quest-button" …/>
class DraggableUI : public Component, public IDrag {
public:
    std::string saveKey;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    friend Reflection;

    struct PositionData {
        Vec2 pivot;
        Vec2 anchorMin;
        Vec2 anchorMax;
        Vec2 anchorPosition;
    };

    void LoadPosition();
    void SnapToEdge();
    void SavePosition() const;
    /// Puts it at its place, or as near as the parent's present size allows.
    void MoveToDock();
    void FollowPointer();
    /// While it is dragged it takes no clicks, but doesn't look as if it were switched off.
    void SetClickable(bool value);

    Ref<RectTransform> _rt;
    Ref<Selectable> _selectable;
    /// Where the player left it, also while a narrow window holds it elsewhere.
    PositionData dockPosition;
    Vec2 parentSize;
    bool isDragged = false;
    bool showedState = true;
    Vec2 pointerPosition;
    /// From the pointer to the middle. It vanishes, so that the thing glides under the finger.
    Vec2 gripOffset;
    Tween gliding;
};
