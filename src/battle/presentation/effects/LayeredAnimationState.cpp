/*
 * Plays clips by name on a ClipPlayer that is looked up anew in each call, even if it's inactive.
 * Without a player, SetAnimation does nothing and HasAnimation returns false.
 */
#include "battle/presentation/effects/LayeredAnimationState.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(LayeredAnimationState, Component) {}

ClipPlayer* LayeredAnimationState::FindPlayer() const {
    return GetComponentInChildren<ClipPlayer>(true);
}

void LayeredAnimationState::SetAnimation(int, const std::string& animation, bool loops, float start) {
    ClipPlayer* player = FindPlayer();
    if (!player) return;
    const auto found = player->FindClip(animation);
    const auto clip = found ? found : player->clip;
    if (!clip) return;
    // Play expects a share of the clip: a start of 0.5 in a clip of length 2 becomes 0.25.
    const float startShare = clip->length > 0 ? start / clip->length : 0;
    player->Play(clip, {.fade = 0.1f, .loops = loops, .start = startShare});
}

bool LayeredAnimationState::HasAnimation(const std::string& animation) const {
    const ClipPlayer* player = FindPlayer();
    return player && player->FindClip(animation);
}
