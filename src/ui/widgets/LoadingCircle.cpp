/*
 * Rotates the icon each frame in proportion to the elapsed time.
 */
#include "ui/widgets/LoadingCircle.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(LoadingCircle, Component) {
    FIELDS(icon);
}

void LoadingCircle::OnFrame() {
    // The remainder keeps the angle within one turn, so it never grows large enough to lose
    // precision.
    icon->SetLocalRotation(std::fmod(icon->GetLocalRotation() - 360 * Clock::Delta(), 360.0f));
}
