#include "battle/presentation/FighterFigureMovement.h"

#include "battle/presentation/BaseFigureController.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(FighterFigureMovement, Component) {
    OPTIONAL(slot);
}

namespace {

/// A counter-attacker is already this close to its target and needn't hop.
constexpr float MinMoveDistance = 0.05f;

} // namespace

void FighterFigureMovement::OnCreated() {
    figure = GetComponentInChildren<BaseFigureController>(true);
}

void FighterFigureMovement::MoveToTarget(Vec2 target, Callback<> onArrived) {
    if ((target - GetTransform()->GetPosition()).Length() <= MinMoveDistance) return onArrived();
    constexpr bool isBack = false;
    const MoveAnimationInfo* walk = PlayWalk(isBack);
    StartMoving(walk, target, std::move(onArrived));
}

void FighterFigureMovement::MoveBackToSlot(bool walks, Callback<> onArrived) {
    if (!slot) return;
    const Vec2 target = slot->GetTransform()->GetPosition();
    if ((target - GetTransform()->GetPosition()).Length() <= MinMoveDistance) {
        GetTransform()->SetPosition(target);
        return onArrived();
    }
    constexpr bool isBack = true;
    const MoveAnimationInfo* walk = walks ? PlayWalk(isBack) : nullptr;
    StartMoving(walk, target, std::move(onArrived));
}

const MoveAnimationInfo* FighterFigureMovement::PlayWalk(bool isBack) const {
    if (!figure) return nullptr;
    figure->PlayMoveAnimation(isBack);
    return figure->GetMoveAnimationInfo(isBack);
}

void FighterFigureMovement::StartMoving(const MoveAnimationInfo* walk, Vec2 target, Callback<> onArrived) {
    from = GetTransform()->GetPosition();
    to = target;
    delay = walk ? walk->middleTime : 0;
    constexpr float secondsWithoutWalk = 0.5f;
    constexpr float shareOfSteps = 0.75f; // the figure arrives before the animation ends
    duration = walk ? (walk->duration - walk->middleTime) * shareOfSteps : secondsWithoutWalk;
    time = 0;
    isMoving = true;
    isWalking = walk != nullptr;
    onReachedTarget = std::move(onArrived);
}

void FighterFigureMovement::OnFrame() {
    if (!isMoving) return;
    // The walking animation hasn't started yet: it waits for the end of another one, such as being hit.
    const bool isWaiting = isWalking && figure->HasQueuedCommands(); // only a figure can walk
    if (isWaiting) return;
    time += Clock::Delta() * (figure ? figure->animationSpeed : 1);
    if (time < delay) return;
    const float progress = duration > 0 ? std::min((time - delay) / duration, 1.f) : 1;
    GetTransform()->SetPosition(Lerp(from, to, progress));
    if (progress < 1) return;
    isMoving = false;
    if (figure) figure->animationSpeed = 1;
    // Cleared before the call, which may start another movement.
    const Callback<> onArrived = std::exchange(onReachedTarget, {});
    onArrived();
}
