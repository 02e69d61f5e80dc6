#pragma once

#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/IAnimationState.h"
#include "engine/animation/SkeletonPose.h"

class SkeletonRenderer;
class TrackEntry;
struct SkeletonAnimation;

/// Moves the skeleton on its own object. What the figure is able to do it reads from the names of the
/// skeleton's animations.
class SpineFigureController : public BaseFigureController, public IAnimationState {
public:
    /// On track 0 it also ends what the figure was told to do, or a walk would end in the middle of a blow.
    /// Afterwards the figure stands there alive.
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
    std::vector<SlotPose> livingSlots; ///< how the slots of a ghost looked in its life
};
