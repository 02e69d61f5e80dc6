#pragma once

#include "engine/animation/Tween.h"

/// Several tweens, waits and calls as one, which can be eased, looped, stopped and waited for as such:
///
///     TweenSequence(this)
///         .Append(Tween::MoveTo(card, place, 0.3f))
///         .Join(Tween::ScaleTo(card, {1, 1}, 0.3f))
///         .Wait(0.5f)
///         .Call(this, &Hand::OnRead)
///         .Append(Tween::FadeTo(card, 0, 0.2f));
///
/// It ends with its owner. A part whose target is gone is passed over. Give it its parts before its first
/// frame.
class TweenSequence : public Tween {
public:
    explicit TweenSequence(const Object* owner);

    /// After everything so far.
    TweenSequence& Append(const Tween& tween);
    /// Beside the last that was appended.
    TweenSequence& Join(const Tween& tween);
    /// So many seconds after the sequence's start.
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
