#include "battle/presentation/effects/LayeredAnimationState.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(LayeredAnimationState, Component) {}

ClipPlayer* LayeredAnimationState::FindPlayer() const {
    return GetComponentInChildren<ClipPlayer>(true);
}

void LayeredAnimationState::SetAnimation(int, const std::string& animation, bool loops) {
    ClipPlayer* player = FindPlayer();
    if (!player) return;
    const auto named = player->FindClip(animation);
    if (const auto clip = named ? named : player->clip) player->Play(clip, {.fade = 0.1f, .loops = loops});
}

bool LayeredAnimationState::HasAnimation(const std::string& animation) const {
    const ClipPlayer* player = FindPlayer();
    return player && player->FindClip(animation);
}
