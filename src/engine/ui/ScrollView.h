#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/ui/PointerEvents.h"

class RectTransform;

/// A window in which the player scrolls the content by dragging, flicking and with the wheel. Input that it
/// can't use, such as a drag along the other axis, goes to the view around it.
///
///     <scroll id="friends" rect="fill 20"><column id="content">…</column></scroll>
class ScrollView : public Component, public IPotentialDrag, public IDrag, public IScroll {
public:
    /// What happens at the ends of the content.
    enum class Ends { Elastic, Hard, None };

    /// The object that moves; the first child if unset. If it is smaller than the window, its pivot decides
    /// where in the window it rests.
    Ref<RectTransform> content;
    /// The window. It has to contain the content; if unset, it is the view's own rectangle.
    Ref<RectTransform> viewport;
    bool isHorizontal = false;
    bool isVertical = true;
    Ends ends = Ends::Elastic;
    /// Whether the content keeps moving after a drag, and the share of its speed that is left after a second.
    bool glides = true;
    float speedKept = 0.135f;
    /// Layout units per notch of the wheel.
    float wheelStep = 90;

    /// How far it is scrolled: (0, 0) shows the lower left end of the content, (1, 1) the upper right. Values
    /// beyond that mean that the content is pulled over its end.
    Vec2 GetValue() const;
    void SetValue(Vec2 place);
    void SetValueSilently(Vec2 place);
    /// Scrolls just far enough to show this part of the content.
    void Reveal(const RectTransform& part);

    /// Raised when the content has moved or changed its size. SetValue raises this event immediately,
    /// and SetValueSilently doesn't raise it. All other changes are reported once per frame, before
    /// the layout step.
    Event<Vec2> onValueChanged;

    /// Layout units per second.
    Vec2 GetVelocity() const { return velocity; }
    void SetVelocity(Vec2 speed) { velocity = speed; }
    bool IsDragged() const { return draggingPointer >= 0; }

    /// The visible share of the content on each axis, at most 1.
    Vec2 GetVisibleShare() const;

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

    /// The window and the content along one axis, in units of the window.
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
    /// The pointer that drags the content, or -1, and its last position.
    int draggingPointer = -1;
    Vec2 lastFingerPosition;
    /// The content's lower left corner in the previous frame, during a drag.
    Vec2 lastCorner;
    /// The state that onValueChanged last reported, or that was set silently.
    ScrollMetrics lastReported;
};
