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

/// How a tween repeats.
enum class LoopType {
    Restart,
    Yoyo,       ///< runs backwards every other time
    Incremental ///< adds the same change again each time
};

/// A gradual change: of a position, a size, a colour or any other value.
///
///     Tween::MoveTo(card, place, 0.3f).Ease(Ease::OutBack).Then(this, &Hand::OnDealt);
///
/// A tween starts by itself, in the frame's tween step, and ends if its target is destroyed. It reads its
/// start value when its delay is over. Keep the handle only to stop it or to wait for it; TweenSequence
/// combines several. A tween's callbacks may stop, start and destroy anything. A tween without a target,
/// or one that changes the anchored position of an object without a RectTransform, ends at once and
/// doesn't call Then.
class Tween {
public:
    /// The object that a tween changes: a SceneObject or one of its components.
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

    /// A coordinate that MoveTo, MoveLocalTo, MoveAnchoredTo or ScaleTo doesn't change, so that other code
    /// can: MoveTo(card, {120, Tween::Keep}, 0.3f).
    static constexpr float Keep = std::numeric_limits<float>::quiet_NaN();

    // Positions. Functions with "By" add to the current value, so that several such tweens can run on one
    // object at once.
    static Tween MoveTo(Target target, Vec2 worldPosition, float seconds);
    static Tween MoveLocalTo(Target target, Vec2 localPosition, float seconds);
    static Tween MoveAnchoredTo(Target target, Vec2 anchoredPosition, float seconds);
    static Tween MoveBy(Target target, Vec2 localWay, float seconds);
    /// Moves in an arc that rises `height` above the straight line.
    static Tween JumpTo(Target target, Vec2 worldPosition, float height, float seconds);

    static Tween ScaleTo(Target target, Vec2 scale, float seconds);
    static Tween ScaleBy(Target target, Vec2 scale, float seconds);
    /// Makes the object's scale spring out by `strength` and back to what it was. With more vibrations it
    /// keeps swinging, weaker each time; `elasticity` (0 to 1) is how far it swings to the other side.
    static Tween PunchScale(Target target, Vec2 strength, float seconds, int vibrations = 10,
                            float elasticity = 1);

    /// Passes through all angles in between instead of turning the shorter way: from 0 to 360 degrees is
    /// a full turn.
    static Tween RotateTo(Target target, float degrees, float seconds);
    static Tween RotateBy(Target target, float degrees, float seconds);

    // Appearance, for all classes with SetAlpha or SetColor, such as Graphic, CanvasGroup and SpriteRenderer.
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

    /// Calls `step` in each frame with a value that goes from one number, point or colour to another:
    /// Tween::Value(this, 0, 1, 0.2f, &GreyScale::SetAmount).
    template <class Owner, class T, class F>
    static Tween Value(Owner* owner, T from, T to, float seconds, F step);

    /// The building block of all others. `read` is called once, when the tween begins; `step` is called in
    /// each frame with that result and the completed fraction of the change.
    template <class Read, class Step>
    static Tween Make(const Object* target, float seconds, Read read, Step step);

    // Options. The default ease is OutQuad.
    Tween& Ease(::Ease ease);
    Tween& Ease(KeyedCurve curve);
    Tween& Delay(float seconds);
    /// Runs it this many times in total; -1 repeats it for ever.
    Tween& Loop(int count, LoopType type = LoopType::Restart);
    /// Ignores the game's time scale.
    Tween& Unscaled();
    /// Runs the tween after every component's OnLateFrame, so that it can move what they have placed.
    Tween& Late();
    /// Called when the tween reaches its end, but not if it is stopped.
    Tween& Then(Callback<> action);
    template <class Owner, class F>
    Tween& Then(Owner* owner, F operation) {
        return Then(Callback<>(owner, std::move(operation)));
    }

    /// Lets StopAll and FinishAll find the tween by this object, too.
    Tween& On(const Object* other);

    bool IsRunning() const;
    /// Ends it at its current value.
    void Stop();
    /// Jumps to the end and makes all remaining calls, such as those added by Then.
    void Finish();
    /// Stop or finish all tweens that were started on exactly this object or component. Those that move,
    /// rotate or scale can also be found by their Transform or its SceneObject.
    static void StopAll(const Object* target);
    static void FinishAll(const Object* target);

    /// For routines: `co_await tween` waits until the tween has ended or was stopped.
    Wait AsWait() const;
    void GetResult() const {}

    Tween() = default;

protected:
    /// Starts the tween.
    explicit Tween(std::shared_ptr<TweenState> started);

    std::shared_ptr<TweenState> state;

    friend class TweenSequence;
};

#include "engine/animation/TweenState.h"
