#pragma once

#include "engine/ui/Selectable.h"

class RectTransform;

/// A value that the player drags along a track. The fill and the handle are placed by their anchors, so each
/// of their parents has to be as long as the track.
class Slider : public Selectable, public IDrag {
public:
    enum class Direction { Right, Left, Up, Down };

    float GetValue() const { return value; }
    /// Clamps, and rounds if only whole numbers are allowed. Fires onValueChanged if the value changes.
    void SetValue(float wanted);
    void SetValueSilently(float wanted);

    float GetMin() const { return min; }
    float GetMax() const { return max; }
    /// Clamps the value, and reports that like any other change.
    void SetMin(float limit);
    void SetMax(float limit);
    bool IsWhole() const { return isWhole; }
    void SetWhole(bool wholeNumbers);

    /// The value's position between the minimum (0) and the maximum (1).
    float GetShare() const;
    void SetShare(float share);

    /// The direction in which the value increases.
    Direction GetDirection() const { return direction; }
    void SetDirection(Direction to);

    /// The share of the track that the handle covers. At 0 the handle keeps its own size.
    float GetHandleShare() const { return handleShare; }
    void SetHandleShare(float share);

    Event<float> onValueChanged;

    Ref<RectTransform> fill;
    Ref<RectTransform> handle;

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override;
    void OnDrag(const PointerEvent& event) override;
    bool OnKeyInput(const InputEvent& event) override;

protected:
    void OnFieldsSet() override;
    void OnResized() override;

    bool IsHorizontal() const { return direction == Direction::Right || direction == Direction::Left; }

private:
    friend Reflection;

    bool IsReversed() const { return direction == Direction::Left || direction == Direction::Down; }
    float Clamp(float wanted) const;
    /// The smallest share of the track on which a fill with round ends can be drawn.
    float GetMinFill() const;
    /// Places the fill and the handle by the value.
    void PlaceParts();
    void MoveTo(const PointerEvent& event);
    /// Moves the fill and the handle smoothly from this share to the current value, so that they don't jump
    /// if the track is tapped.
    void GlideFrom(float share);
    void StopGliding();
    // Both return positions on the track: 0 is its start, 1 its end.
    float GetPlaceOnTrack(const PointerEvent& event) const;
    float GetHandleMiddle() const;

    float min = 0;
    float max = 1;
    bool isWhole = false;
    Direction direction = Direction::Right;
    float value = 0;
    float handleShare = 0;
    /// From the middle of the handle to the finger that drags it.
    float gripOffset = 0;
    float valueBeforePress = 0;
    /// How far the fill and the handle are from the value while they glide towards it, as a
    /// share of the track.
    float glideOffset = 0;
};
