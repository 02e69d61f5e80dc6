/*
 * Switches between a resting icon and the animations of a changing shield, of which at most one is
 * active. Show starts a state, and OnFrame returns to the resting icon once the clip of a growing
 * or shrinking shield has ended.
 */
#include "battle/presentation/hp/ShieldDecorateController.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(ShieldDecorateController, Component) {
    FIELDS(normalHolder, anims);
}

void ShieldDecorateController::NoShield() {
    Show(State::None);
    // Show has just activated the resting icon, which must not be seen without a shield.
    normalHolder->SetActive(false);
}

void ShieldDecorateController::Show(State state) {
    stateType = state;
    // Switch all off first, so that a running animation restarts.
    for (const auto& anim : anims) anim->GetObject()->SetActive(false);
    normalHolder->SetActive(state == State::None);
    if (state != State::None) anims[static_cast<std::size_t>(state)]->GetObject()->SetActive(true);
}

void ShieldDecorateController::OnFrame() {
    // A broken shield stays visible.
    if (stateType != State::Up && stateType != State::Down) return;
    if (!anims[static_cast<std::size_t>(stateType)]->GetCurrent()) Show(State::None);
}
