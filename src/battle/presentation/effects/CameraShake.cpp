/*
 * Shakes the camera by adding a fading offset to its local position. Shake restarts the time and
 * enables the component, OnLateFrame replaces the offset in each frame, and disabling removes it.
 */
#include "battle/presentation/effects/CameraShake.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Transform.h"

REFLECT(CameraShake, Component) {}

void CameraShake::Shake(float distance) {
    strength = distance;
    time = 0;
    SetEnabled(true);
}

void CameraShake::SetOffset(Vec2 newOffset) {
    // Only the previous offset is removed, so movements by other code are kept.
    const Vec2 restingPosition = GetTransform()->GetLocalPosition() - offset;
    GetTransform()->SetLocalPosition(restingPosition + newOffset);
    offset = newOffset;
}

void CameraShake::OnLateFrame() {
    constexpr float seconds = 0.2f;
    const float timeLeft = 1 - time / seconds;
    if (timeLeft <= 0) return SetEnabled(false);
    // Starts vertically. The frequencies differ, so that the camera doesn't seem to move in circles.
    const Vec2 direction = {std::sin(time * 70) / 2, std::cos(time * 95)};
    // Fades with the square: after 0.1 s, a quarter of the strength is left.
    SetOffset(direction * (strength * timeLeft * timeLeft));
    time += Clock::Delta();
}
