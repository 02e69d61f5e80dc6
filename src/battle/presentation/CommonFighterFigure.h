#pragma once

#include "battle/net/FighterInfo.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <string>

class BaseFigureController;
class FighterFigureMovement;

/// A fighter on the battlefield: its state, its life and death, and its movements. This component is on the
/// root of objects that BattleObjectFactory creates for "fighter://…", and the battle controls the figure
/// only through it:
///
///     figure->ConstructFighter(*spawnPoints->FindSpawnPoint(side, fighter.position), fighter);
///     figure->MoveToTarget(target->GetMeleePosition(2), onArrived);
class CommonFighterFigure : public Component {
public:
    /// Places the fighter in `slot`, to which it returns after attacks.
    void ConstructFighter(SceneObject& slot, const FighterInfo& initialState);
    void SetSlot(SceneObject& slot);

    /// Updates the fighter's state from the server. If it has died or been revived, the figure shows that.
    void SetFighterState(const FighterInfo& state);
    const FighterInfo& GetFighterState() const { return fighterState; }
    const std::string& GetFighterId() const { return fighterState.id; }
    bool IsAlive() const { return !markDeath; }
    bool IsInLastStandMode() const { return isInLastStandMode; }

    void EnterIdle();
    /// Shows the fighter's death, but only once. Can be called before the server reports it.
    void EnterDead();
    void PerformEvade();

    // `onArrived` is called on arrival, or immediately if the fighter is already there. Without a slot,
    // MoveBackToSlot does nothing.
    void MoveToTarget(Vec2 target, Callback<> onArrived);
    void MoveBackToSlot(Callback<> onArrived);
    /// Returns where an attacker stands to strike this fighter, at this distance in front of it.
    Vec2 GetMeleePosition(float distance) const;
    /// Returns where damage numbers pop up.
    Vec2 GetHeadPosition() const;

    BaseFigureController* GetFigure() const { return figure; }

private:
    void Revive();
    /// Removes what FighterMarks has added.
    void RemoveMarks();

    FighterInfo fighterState;
    Ref<BaseFigureController> figure;
    Ref<FighterFigureMovement> movement;
    bool isInLastStandMode = false;
    bool markDeath = false;
};
