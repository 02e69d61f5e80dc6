#pragma once

#include "engine/core/Transform.h"

/// The position and size of a rectangular object. Its lower left and upper right corners keep their distances
/// from two anchor points. The anchors are given as fractions of the parent's size: {0.5, 1} is the middle of
/// its upper edge. The pivot, a fraction of the object's own size, is the point by which the object is
/// positioned, rotated and scaled.
class RectTransform : public Transform {
public:
    Vec2 GetAnchorMin() const { return anchorMin; }
    Vec2 GetAnchorMax() const { return anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchorMin(Vec2 min) { SetAnchors(min, anchorMax); }
    void SetAnchorMax(Vec2 max) { SetAnchors(anchorMin, max); }

    Vec2 GetPivot() const { return pivot; }
    void SetPivot(Vec2 value);

    /// The distance of the pivot from the anchors.
    Vec2 GetAnchoredPosition() const { return anchoredPosition; }
    void SetAnchoredPosition(Vec2 position);

    /// How much larger the rectangle is than the space between the anchors.
    Vec2 GetSizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 delta);

    /// The distances of the lower left and the upper right corner from their anchors.
    Vec2 GetOffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
    Vec2 GetOffsetMax() const { return anchoredPosition + sizeDelta * (Vec2{1, 1} - pivot); }
    void SetOffsets(Vec2 min, Vec2 max);
    void SetOffsetMin(Vec2 min) { SetOffsets(min, GetOffsetMax()); }
    void SetOffsetMax(Vec2 max) { SetOffsets(GetOffsetMin(), max); }

    Vec2 GetSize() const { return size; }
    /// Sets the size without changing the anchors. Axis 0 is the width, 1 the height.
    void SetSize(int axis, float length);
    void SetSize(Vec2 newSize);

    /// The rectangle in the object's own space, with the pivot at the origin.
    Rect GetRect() const { return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y}; }
    /// The smallest axis-aligned rectangle in the world that contains this one.
    Rect GetWorldRect() const;
    /// Whether a point in the world is inside the rectangle, even if that is rotated.
    bool Contains(Vec2 world) const;
    /// The parent's rectangle; empty if the parent has none.
    Rect GetParentRect() const;

    void SetLocalPosition(Vec2 position) override;

    /// Sets anchors, position and size from text: "fill", "fill 20" (with a margin), "center 900x560", "top
    /// 0,-40 800x64" or "left 10,0 200x100%". Returns false if the text is invalid.
    bool Read(std::string_view text);

private:
    friend class SceneObject;
    friend class LayoutBuilder;
    friend struct TreeCopy;

    void CopyPlacement(const RectTransform& other);
    /// Calculates the size and position from the anchors and the parent's rectangle.
    void ApplyAnchors();
    void ApplyAnchorsBelow() const;

    Vec2 anchorMin = {0.5f, 0.5f};
    Vec2 anchorMax = {0.5f, 0.5f};
    Vec2 pivot = {0.5f, 0.5f};
    Vec2 anchoredPosition;
    Vec2 sizeDelta = {100, 100};
    Vec2 size = {100, 100};
};
