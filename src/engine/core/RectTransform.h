#pragma once

#include "engine/core/Transform.h"

/// The place of an object with a size. Its corners hang on two anchor points, given as shares of the parent's
/// rectangle; the pivot, a share of its own, is the point that is placed, turned and scaled about.
class RectTransform : public Transform {
public:
    Vec2 GetAnchorMin() const { return anchorMin; }
    Vec2 GetAnchorMax() const { return anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchorMin(Vec2 min) { SetAnchors(min, anchorMax); }
    void SetAnchorMax(Vec2 max) { SetAnchors(anchorMin, max); }

    Vec2 GetPivot() const { return pivot; }
    void SetPivot(Vec2 value);

    /// The pivot's distance from the anchors.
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
    /// Makes the rectangle this large and leaves the anchors alone. Axis 0 is the width, 1 the height.
    void SetSize(int axis, float length);
    void SetSize(Vec2 newSize);

    /// The rectangle about the pivot, in the object's own space.
    Rect GetRect() const { return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y}; }
    /// The smallest upright rectangle in the world around it.
    Rect GetWorldRect() const;
    /// Whether a point in the world lies in the rectangle, turned as it may be.
    bool Contains(Vec2 world) const;
    /// The parent's rectangle; of no size when it has none.
    Rect GetParentRect() const;

    void SetLocalPosition(Vec2 position) override;

    /// Takes anchors and offsets from words: "fill", "fill 20" (a margin), "center 900x560", "top 0,-40
    /// 800x64", "left 10,0 200x100%". False when it can't be read.
    bool Read(std::string_view text);

private:
    friend class SceneObject;
    friend class LayoutBuilder;
    friend struct TreeCopy;

    void CopyPlacement(const RectTransform& other);
    /// Brings size and place in line with the anchors and the parent.
    void ApplyAnchors();
    void ApplyAnchorsBelow() const;

    Vec2 anchorMin = {0.5f, 0.5f};
    Vec2 anchorMax = {0.5f, 0.5f};
    Vec2 pivot = {0.5f, 0.5f};
    Vec2 anchoredPosition;
    Vec2 sizeDelta = {100, 100};
    Vec2 size = {100, 100};
};
