#pragma once

#include "engine/animation/Ease.h"
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Wait.h"

#include <limits>
#include <memory>

class KeyedCurve;
struct TweenState;

/// What happens when a tween has come to its end and is to run again.
enum class LoopType {
    Restart,
    Yoyo,       ///< it runs back the way it came
    Incremental ///< it adds the same change once more
};

/// A change that takes time: of a place, a size, a colour, any value.
///
///     Tween::MoveTo(card, place, 0.3f).Ease(Ease::OutBack).Then(this, &Hand::OnDealt);
///
/// It starts by itself, in the frame's tween step, from what is there when its delay is over, and ends with
/// its target. Keep the handle only to stop it or to wait for it; TweenSequence makes one out of several.
/// Whatever is called by a tween may stop, start and destroy anything. One on nothing, or of a place that its
/// target doesn't have, is over at once.
class Tween {
public:
    /// The object that a tween moves, by itself or by one of its components.
    struct Target {
        template <class T>
        Target(T* thing)
            : given(thing)
            , transform(thing ? thing->GetTransform() : nullptr) {}
        template <class T>
        Target(const Ref<T>& thing)
            : Target(thing.Get()) {}

        const Object* given;
        Transform* transform;
    };

    /// A coordinate that stays as it is and is free for others: MoveTo(card, {120, Tween::Keep}, 0.3f).
    static constexpr float Keep = std::numeric_limits<float>::quiet_NaN();

    // Places. "By" adds to what is there, so that several can run on one object at once.
    static Tween MoveTo(Target target, Vec2 worldPosition, float seconds);
    static Tween MoveLocalTo(Target target, Vec2 localPosition, float seconds);
    static Tween MoveAnchoredTo(Target target, Vec2 anchoredPosition, float seconds);
    static Tween MoveBy(Target target, Vec2 localWay, float seconds);
    /// In an arc that rises this high above the straight way.
    static Tween JumpTo(Target target, Vec2 worldPosition, float height, float seconds);

    static Tween ScaleTo(Target target, Vec2 scale, float seconds);
    static Tween ScaleBy(Target target, Vec2 scale, float seconds);
    /// Strikes the object: its size springs by this much and comes back to what it was. With more vibrations
    /// it swings on, ever weaker, and with elasticity (0 to 1) also to the other side.
    static Tween PunchScale(Target target, Vec2 strength, float seconds, int vibrations = 10,
                            float elasticity = 1);

    /// Goes all the way: to 360 is a full turn.
    static Tween RotateTo(Target target, float degrees, float seconds);
    static Tween RotateBy(Target target, float degrees, float seconds);

    // Looks, of anything that has such operations: a Graphic, a CanvasGroup, a SpriteRenderer.
    template <class T>
    static Tween FadeTo(T* thing, float alpha, float seconds);
    template <class T>
    static Tween FadeTo(const Ref<T>& thing, float alpha, float seconds) {
        return FadeTo(thing.Get(), alpha, seconds);
    }
    template <class T>
    static Tween ColorTo(T* thing, const Color& color, float seconds);
    template <class T>
    static Tween ColorTo(const Ref<T>& thing, const Color& color, float seconds) {
        return ColorTo(thing.Get(), color, seconds);
    }

    /// Hands over all values between two, numbers, points or colours:
    /// Tween::Value(this, 0, 1, 0.2f, &GreyScale::SetAmount).
    template <class Owner, class T, class F>
    static Tween Value(Owner* owner, T from, T to, float seconds, F step);

    /// The building block of all others: `read` is asked once, when the tween begins, and `step` is called
    /// with its answer and the part of the change that is done.
    template <class Read, class Step>
    static Tween Make(const Object* target, float seconds, Read read, Step step);

    // How it runs. Without an ease it is OutQuad.
    Tween& Ease(::Ease ease);
    Tween& Ease(KeyedCurve curve);
    Tween& Delay(float seconds);
    /// Runs it this many times in all, with -1 for ever.
    Tween& Loop(int count, LoopType type = LoopType::Restart);
    /// Goes on whatever the game's time does.
    Tween& Unscaled();
    /// Steps after everybody's late frame, over what they have placed.
    Tween& Late();
    /// Called when it has come to its end, not when it is stopped.
    Tween& Then(Callback<> action);
    template <class Owner, class F>
    Tween& Then(Owner* owner, F operation) {
        return Then(Callback<>(owner, std::move(operation)));
    }

    /// Lets StopAll and FinishAll find it by another object too.
    Tween& On(const Object* other);

    bool IsRunning() const;
    /// Ends it where it is.
    void Stop();
    /// Puts everything at its end now and makes the calls that are due there.
    void Finish();
    /// The same for all that were started on this very object or component. Those that move, turn or scale
    /// also belong to the Transform, for which its object may stand.
    static void StopAll(const Object* target);
    static void FinishAll(const Object* target);

    /// For routines: co_await tween. It is over when the tween ended or was stopped.
    Wait AsWait() const;
    void GetResult() const {}

    Tween() = default;

protected:
    /// Starts it.
    explicit Tween(std::shared_ptr<TweenState> started);

    std::shared_ptr<TweenState> state;

    friend class TweenSequence;
};

#include "engine/animation/TweenState.h"
