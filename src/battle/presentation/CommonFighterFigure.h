#pragma once

#include "battle/net/FighterInfo.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <string>

class BaseFigureController;
class FighterFigureMovement;

/// A fighter on the battlefield: who it is, whether it lives, and where it goes. It sits on the root of what
/// the BattleObjectFactory makes for "fighter://…", and the battle sees the figure only through it:
///
///     figure->ConstructFighter(*spawnPoints->FindSpawnPoint(side, fighter.position), fighter);
///     figure->MoveToTarget(target->GetMeleePosition(2), onArrived);
class CommonFighterFigure : public Component {
public:
    /// Stands there from now on; the slot is where it returns to.
    void ConstructFighter(SceneObject& slot, const FighterInfo& initialState);
    void SetSlot(SceneObject& slot);

    /// What the server says of it. It falls when it has just died, and is whole again when it lives again.
    void SetFighterState(const FighterInfo& state);
    const FighterInfo& GetFighterState() const { return fighterState; }
    const std::string& GetFighterId() const { return fighterState.id; }
    bool IsAlive() const { return !markDeath; }
    bool IsInLastStandMode() const { return isInLastStandMode; }

    void EnterIdle();
    /// Once; it needs no server's word.
    void EnterDead();
    void PerformEvade();

    // They call back when it has arrived, at once if it is there already. Without a slot it stays.
    void MoveToTarget(Vec2 target, Callback<> onArrived);
    void MoveBackToSlot(Callback<> onArrived);
    /// Where somebody stands to strike it, so far in front of it.
    Vec2 GetMeleePosition(float distance) const;
    /// Where the number of a damage leaps up.
    Vec2 GetHeadPosition() const;

    BaseFigureController* GetFigure() const { return figure; }

private:
    void Revive();
    /// What hangs on it since it was in its last stand, or died.
    void RemoveMarks();

    FighterInfo fighterState;
    Ref<BaseFigureController> figure;
    Ref<FighterFigureMovement> movement;
    bool isInLastStandMode = false;
    bool markDeath = false;
};
