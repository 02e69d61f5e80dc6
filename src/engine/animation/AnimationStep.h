#pragma once

#include "engine/core/CallList.h"
#include "engine/core/Frame.h"

/// Components that move by themselves join here while they are switched on. They are called in the frame's
/// tween step: after all updates, so that what was started there shows at once, and before late updates,
/// which find everything in its place.
///
///     AnimationStep<&ClipPlayer::Advance>().Add(this);
template <auto Operation>
CallList& AnimationStep() {
    static CallList list(static_cast<void (Component::*)()>(Operation), "its animation");
    [[maybe_unused]] static const bool hasJoined =
        (Frame::Add(Frame::Step::Tweens, [] { list.Call(); }), true);
    return list;
}
