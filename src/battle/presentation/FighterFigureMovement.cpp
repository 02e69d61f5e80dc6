#include "battle/presentation/FighterFigureMovement.h"

#include "battle/presentation/BaseFigureController.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(FighterFigureMovement, Component) {
    OPTIONAL(slot);
}

namespace {

/// Who strikes back stands this near to where it would have to go, and needn't hop.
constexpr float MinMoveDistance = 0.05f;

} // namespace

void FighterFigureMovement::OnCreated() {
    figure = GetComponentInChildren<BaseFigureController>(true);
}

void FighterFigureMovement::MoveToTarget(Vec2 target, Callback<> onArrived) {
    if ((target - GetTransform()->GetPosition()).Length() <= MinMoveDistance) return onArrived();
    if (figure) figure->PlayMoveAnimation(false);
    Travel(figure ? figure->GetMoveAnimationInfo(false) : nullptr, target, std::move(onArrived));
}

void FighterFigureMovement::MoveBackToSlot(bool walks, Callback<> onArrived) {
    if (!slot) return;
    const Vec2 target = slot->GetTransform()->GetPosition();
    if ((target - GetTransform()->GetPosition()).Length() <= MinMoveDistance) {
        GetTransform()->SetPosition(target);
        return onArrived();
    }
    walks &= bool(figure);
    if (walks) figure->PlayMoveAnimation(true);
    Travel(walks ? figure->GetMoveAnimationInfo(true) : nullptr, target, std::move(onArrived));
}

void FighterFigureMovement::Travel(const MoveAnimationInfo* info, Vec2 target, Callback<> onArrived) {
    from = GetTransform()->GetPosition();
    to = target;
    delay = info ? info->middleTime : 0;
    duration = info ? (info->duration - info->middleTime) * 0.75f : 0.5f;
    time = 0;
    isMoving = true;
    isWalking = info != nullptr;
    onReachedTarget = std::move(onArrived);
}

void FighterFigureMovement::OnFrame() {
    if (!isMoving) return;
    // Nobody slides along who is still being hurt.
    if (isWalking && figure->HasQueuedCommands()) return;
    time += Clock::Delta() * (figure ? figure->animationSpeed : 1);
    if (time < delay) return;
    const float part = duration > 0 ? std::min((time - delay) / duration, 1.f) : 1;
    GetTransform()->SetPosition(Lerp(from, to, part));
    if (part < 1) return;
    isMoving = false;
    if (figure) figure->animationSpeed = 1;
    std::exchange(onReachedTarget, {})();
}
