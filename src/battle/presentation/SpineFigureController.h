#pragma once

#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/IAnimationState.h"
#include "engine/animation/SkeletonPose.h"

class SkeletonRenderer;
class TrackEntry;
struct SkeletonAnimation;

/// Animates the skeleton on its own object. Finds the animations for each purpose by their names.
class SpineFigureController : public BaseFigureController, public IAnimationState {
public:
    /// On track 0, this also drops the figure's commands, because the end of a walk would interrupt an
    /// attack. The idle animation follows, unless this one loops.
    void SetAnimation(int track, const std::string& animation, bool loops, float start = 0) override;
    bool HasAnimation(const std::string& animation) const override;

    Vec2 GetPartWorldPosition(std::string_view part) const override;
    float GetFaceDirection() const override;
    void SetVisible(bool isVisible) override;
    void SetGhostMode(bool isGhost) override;
    void SetSortingOrder(int order) override;
    float GetAnimationDuration(const std::string& animation) const override;

protected:
    void OnCreated() override;
    void PlayAnimation(const std::string& animation, bool loops) override;
    float SyncAnimationTrack(float progress) const override;

private:
    void ValidateAnimations();
    void ReadAnimation(const SkeletonAnimation& animation);

    Ref<SkeletonRenderer> spine;
    Ref<TrackEntry> currentTrack;
    std::vector<SlotPose> livingSlots; ///< the slots as they were before the figure became a ghost
};
