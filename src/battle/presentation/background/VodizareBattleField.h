#pragma once

#include "engine/animation/AnimationState.h"
#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

class SkeletonRenderer;

/// A backdrop with somebody in it who likes to be tapped: four times, each time otherwise, and then from the
/// start again.
class VodizareBattleField : public Component, public IPointerClick {
public:
    void OnTap();
    /// Only a collider below it gets it here.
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
