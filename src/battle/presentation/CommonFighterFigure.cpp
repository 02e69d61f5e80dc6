/*
 * Translates a fighter's state and the battle's orders into calls to two helpers: the figure,
 * which plays animations, and the movement, which walks. ConstructFighter finds both and must run
 * first; without a helper, the steps that need it are skipped. SetFighterState compares each new
 * state with markDeath and isInLastStandMode to find out what has changed on screen.
 */
#include "battle/presentation/CommonFighterFigure.h"

#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/FighterFigureMovement.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "models/creatures/FighterIdUtil.h"

REFLECT(CommonFighterFigure, Component) {}

void CommonFighterFigure::ConstructFighter(SceneObject& slot, const FighterInfo& initialState) {
    figure = GetComponentInChildren<BaseFigureController>(true);
    movement = GetComponent<FighterFigureMovement>();
    SetSlot(slot);
    GetTransform()->SetPosition(slot.GetTransform()->GetPosition());
    EnterIdle();
    // The state comes last because it may already start a death, which needs the figure and
    // mustn't be followed by idling.
    SetFighterState(initialState);
}

void CommonFighterFigure::SetSlot(SceneObject& slot) {
    if (movement) movement->slot = &slot;
}

void CommonFighterFigure::SetFighterState(const FighterInfo& state) {
    fighterState = state;
    if (!state.IsAlive()) return EnterDead();
    // This also applies if EnterDead was called early: a state that still reports the fighter
    // alive brings the figure back.
    if (markDeath) Revive();
    if (isInLastStandMode && !state.IsInLastStand()) RemoveMarks();
    isInLastStandMode = state.IsInLastStand();
}

void CommonFighterFigure::Revive() {
    markDeath = false;
    GetObject()->SetActive(true);
    RemoveMarks();
    if (!figure) return;
    figure->SetGhostMode(false);
    // The commands must go first, since PlayIdleAnimation does nothing while one is running, such
    // as the death animation.
    figure->CancelCommands();
    figure->PlayIdleAnimation();
}

void CommonFighterFigure::RemoveMarks() {
    if (SceneObject* marks = GetObject()->Find("LastStandBoneFollower")) marks->DestroyChildren();
}

void CommonFighterFigure::EnterIdle() {
    if (figure) figure->PlayIdleAnimation();
}

void CommonFighterFigure::EnterDead() {
    // The server can report the same death repeatedly, and EnterDead may have been called before
    // it, so the animation is played for the first call only.
    if (markDeath) return;
    markDeath = true;
    RemoveMarks();
    if (figure) figure->PlayDeathAnimation();
}

void CommonFighterFigure::PerformEvade() {
    if (figure) figure->PlayEvadeAnimation();
}

void CommonFighterFigure::MoveToTarget(Vec2 target, Callback<> onArrived) {
    if (movement) movement->MoveToTarget(target, std::move(onArrived));
}

void CommonFighterFigure::MoveBackToSlot(Callback<> onArrived) {
    // A dead chimera stays where it fell and soon disappears. The ghost of any other creature floats back.
    if (!IsAlive() && FighterIdUtil::IsNonPlayerId(GetFighterId())) return onArrived();
    if (movement) movement->MoveBackToSlot(IsAlive(), std::move(onArrived));
}

// A negative horizontal scale means that the fighter faces right. At (3, 1), facing right with a
// world scale of -1, a distance of 2 gives (5, 0.99). The division uses the absolute scale, so
// that mirroring doesn't flip the side.
Vec2 CommonFighterFigure::GetMeleePosition(float distance) const {
    const Vec2 position = GetTransform()->GetPosition();
    const bool facesRight = GetTransform()->GetLocalScale().x < 0;
    const float strikerX = position.x + (facesRight ? distance : -distance);
    return {strikerX / std::abs(GetTransform()->GetScale().x), position.y - 0.01f};
}

Vec2 CommonFighterFigure::GetHeadPosition() const {
    // Placeholders have no figure.
    return figure ? figure->GetPartWorldPosition("horn") : GetTransform()->GetPosition();
}
