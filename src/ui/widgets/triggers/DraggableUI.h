#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Math.h"
#include "engine/ui/PointerEvents.h"

#include <string>

class RectTransform;
class Selectable;

/// Lets the player drag an object to the top or bottom edge of its parent. If `saveKey` is set, the position
/// is restored after a restart:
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
    /// Moves the object to dockPosition, or as close to it as the parent's current size allows.
    void MoveToDock();
    void FollowPointer();
    /// Enables or disables clicks. Without clicks, the object still looks enabled.
    void SetClickable(bool value);

    Ref<RectTransform> _rt;
    Ref<Selectable> _selectable;
    /// Where the player left the object, even if a narrow window currently keeps it elsewhere.
    PositionData dockPosition;
    Vec2 parentSize;
    bool isDragged = false;
    /// The value of Selectable::showsState before the drag.
    bool showedState = true;
    Vec2 pointerPosition;
    /// From the pointer to the object's centre. It shrinks to 0, so that the object glides under the finger.
    Vec2 gripOffset;
    Tween gliding;
};
