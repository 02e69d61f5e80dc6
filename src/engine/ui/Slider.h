#pragma once

#include "engine/ui/Selectable.h"

class RectTransform;

/// A value that the player drags along a track. Its fill and handle are placed by their anchors within their
/// parents, so those say how far the track goes.
class Slider : public Selectable, public IDrag {
public:
    enum class Direction { Right, Left, Up, Down };

    float GetValue() const { return value; }
    /// Clamped, and rounded where only whole numbers count. Tells when that makes a difference.
    void SetValue(float wanted);
    void SetValueSilently(float wanted);

    float GetMin() const { return min; }
    float GetMax() const { return max; }
    /// The value stays inside, which is told like any other change.
    void SetMin(float limit);
    void SetMax(float limit);
    bool IsWhole() const { return isWhole; }
    void SetWhole(bool wholeNumbers);

    /// The value as a share of the way from the least to the greatest.
    float GetShare() const;
    void SetShare(float share);

    /// Where the values grow to.
    Direction GetDirection() const { return direction; }
    void SetDirection(Direction to);

    /// The part of the track that the handle covers; with none it keeps its own size.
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
    /// The share of the track that a fill with round ends needs for them.
    float GetMinFill() const;
    /// Puts fill and handle where the value wants them.
    void PlaceParts();
    void MoveTo(const PointerEvent& event);
    /// Lets the picture glide from a share to the present one, so that a tap on the track makes no jump.
    void GlideFrom(float share);
    void StopGliding();
    // Shares of the track, from its beginning.
    float GetPlaceOnTrack(const PointerEvent& event) const;
    float GetHandleMiddle() const;

    float min = 0;
    float max = 1;
    bool isWhole = false;
    Direction direction = Direction::Right;
    float value = 0;
    float handleShare = 0;
    /// From the middle of the handle to the finger that holds it.
    float gripOffset = 0;
    float valueBeforePress = 0;
    /// From the value to the picture that glides there, as a share.
    float glideOffset = 0;
};
