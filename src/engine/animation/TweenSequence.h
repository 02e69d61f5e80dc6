#pragma once

#include "engine/animation/Tween.h"

/// Combines tweens, pauses and calls into one tween, which can be eased, looped, stopped and awaited
/// like any other:
///
///     TweenSequence(this)
///         .Append(Tween::MoveTo(card, place, 0.3f))
///         .Join(Tween::ScaleTo(card, {1, 1}, 0.3f))
///         .Wait(0.5f)
///         .Call(this, &Hand::OnRead)
///         .Append(Tween::FadeTo(card, 0, 0.2f));
///
/// It ends if its owner is destroyed, and skips parts whose targets have been destroyed. Add all parts
/// before its first frame.
class TweenSequence : public Tween {
public:
    explicit TweenSequence(const Object* owner);

    /// Starts `tween` after everything added so far.
    TweenSequence& Append(const Tween& tween);
    /// Starts `tween` together with the part that was added last.
    TweenSequence& Join(const Tween& tween);
    /// Starts `tween` `seconds` after the sequence's start.
    TweenSequence& Insert(float seconds, const Tween& tween);
    TweenSequence& Wait(float seconds);
    TweenSequence& Call(Callback<> action);
    template <class Owner, class F>
    TweenSequence& Call(Owner* owner, F operation) {
        return Call(Callback<>(owner, std::move(operation)));
    }

private:
    struct State;
    State& GetState() const;
};
