#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/ui/PointerEvents.h"

class RectTransform;

/// A window on a content that the player moves by dragging, flicking and the wheel. What it can't use, such
/// as a drag along the other axis, goes on to the view around it.
///
///     <scroll id="friends" rect="fill 20"><column id="content">…</column></scroll>
class ScrollView : public Component, public IPotentialDrag, public IDrag, public IScroll {
public:
    /// What happens at the ends of the content.
    enum class Ends { Elastic, Hard, None };

    /// What moves; the first object inside when unset. One that is smaller than the window rests at its
    /// pivot.
    Ref<RectTransform> content;
    /// The window in which it is seen, which the content lies in; the view's own rectangle when unset.
    Ref<RectTransform> viewport;
    bool isHorizontal = false;
    bool isVertical = true;
    Ends ends = Ends::Elastic;
    /// Whether it moves on when it is let go, and the share of its speed that is left after a second.
    bool glides = true;
    float speedKept = 0.135f;
    /// Units of the layout that a notch of the wheel moves.
    float wheelStep = 90;

    /// How far it is scrolled: (0, 0) shows the lower left end of the content, (1, 1) the upper right, and
    /// beyond that it is pulled over its ends.
    Vec2 GetValue() const;
    void SetValue(Vec2 place);
    void SetValueSilently(Vec2 place);
    /// Moves just so far that this part of the content is seen.
    void Reveal(const RectTransform& part);

    /// The content moved or has another size, whoever did it. Told at once by SetValue, else when all have
    /// had their frame and before the layout is made.
    Event<Vec2> onValueChanged;

    /// Units of the layout in a second.
    Vec2 GetVelocity() const { return velocity; }
    void SetVelocity(Vec2 speed) { velocity = speed; }
    bool IsDragged() const { return draggingPointer >= 0; }

    /// How much of the content fits into the window, at most 1.
    Vec2 GetSeenShare() const;

    void OnPotentialDrag(const PointerEvent& event) override;
    bool WantsDrag(const PointerEvent& event) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    bool WantsScroll(const PointerEvent& event) const override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnFieldsSet() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    friend Reflection;

    /// One direction of the window and of what is seen in it, in the window's units.
    struct Axis;
    struct ScrollMetrics {
        Vec2 corner;
        Vec2 size;
        Vec2 window;
        bool IsNearly(const ScrollMetrics& other) const;
    };
    static constexpr float Vec2::*directions[] = {&Vec2::x, &Vec2::y};

    bool Moves(float Vec2::*direction) const { return direction == &Vec2::x ? isHorizontal : isVertical; }
    const RectTransform& GetWindow() const;
    Axis GetAxis(float Vec2::*direction) const;
    ScrollMetrics GetScrollMetrics() const;
    void MoveContentTo(Vec2 corner);
    float FindPositionAfterDrag(Axis axis, float way) const;
    void Glide(float seconds);
    void MeasureVelocity(float seconds);

    Vec2 velocity;
    /// The pointer that drags, or -1, and where it was last.
    int draggingPointer = -1;
    Vec2 lastFingerPosition;
    /// Where it was in the last frame of the drag.
    Vec2 lastCorner;
    /// As it was last told.
    ScrollMetrics lastReported;
};
