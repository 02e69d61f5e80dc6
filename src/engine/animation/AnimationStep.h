#pragma once

#include "engine/core/CallList.h"
#include "engine/core/Frame.h"

/// The components whose `Operation` is called in each frame's tween step. This step comes after OnFrame,
/// so an animation that starts there is visible in the same frame. It comes before OnLateFrame, which
/// therefore sees the new positions. A component adds itself when it is enabled, and removes itself when
/// it is disabled:
///
///     AnimationStep<&ClipPlayer::Advance>().Add(this);
template <auto Operation>
CallList& AnimationStep() {
    static CallList list(static_cast<void (Component::*)()>(Operation), "its animation");
    [[maybe_unused]] static const bool hasJoined =
        (Frame::Add(Frame::Step::Tweens, [] { list.Call(); }), true);
    return list;
}
