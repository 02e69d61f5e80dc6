#pragma once

#include "engine/animation/AnimationState.h"
#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

class SkeletonRenderer;

/// A backdrop with a spectator who reacts to taps: with four different animations in turn.
class VodizareBattleField : public Component, public IPointerClick {
public:
    void OnTap();
    /// Clicks only arrive here through the collider of a child.
    void OnPointerClick(const PointerEvent&) override { OnTap(); }

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnTapAnimationComplete(TrackEntry& entry);

    Ref<SkeletonRenderer> dpnSkeleton;
    int numTap = 0;
    Ref<TrackEntry> playingTrack;
};
