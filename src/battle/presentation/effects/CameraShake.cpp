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

void CameraShake::SetOffset(Vec2 way) {
    GetTransform()->SetLocalPosition(GetTransform()->GetLocalPosition() - moved + way);
    moved = way;
}

void CameraShake::OnLateFrame() {
    constexpr float seconds = 0.2f;
    const float rest = 1 - time / seconds;
    if (rest <= 0) return SetEnabled(false);
    // Up and down first, then in a figure that doesn't look like a circle.
    SetOffset(Vec2(std::sin(time * 70) / 2, std::cos(time * 95)) * (strength * rest * rest));
    time += Clock::Delta();
}
