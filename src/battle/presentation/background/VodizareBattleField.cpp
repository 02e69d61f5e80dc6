#include "battle/presentation/background/VodizareBattleField.h"

#include "engine/core/Reflect.h"
#include "engine/stage/SkeletonRenderer.h"

REFLECT(VodizareBattleField, Component) {
    FIELDS(dpnSkeleton);
}

/// Taps play on a track of their own, over the figure's usual animation.
static constexpr int TapTrack = 1;

void VodizareBattleField::OnCreated() {
    dpnSkeleton->GetState().onComplete.Add(this, &VodizareBattleField::OnTapAnimationComplete);
}

void VodizareBattleField::OnTap() {
    static constexpr const char* animations[] = {"tap-a", "tap-b", "tap-c", "tap-1"};
    if (numTap == std::ssize(animations)) {
        if (playingTrack) return; // the last animation isn't interrupted
        numTap = 0;
    }
    playingTrack = dpnSkeleton->GetState().Play(TapTrack, animations[numTap], false);
    ++numTap;
}

void VodizareBattleField::OnTapAnimationComplete(TrackEntry& entry) {
    if (playingTrack != &entry) return;
    playingTrack = nullptr;
    dpnSkeleton->GetState().FadeOut(TapTrack, 0.2f);
}
