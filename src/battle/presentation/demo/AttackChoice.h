#pragma once

#include "battle/net/TurnCommands.h"
#include "engine/core/Component.h"

#include <string>

class Label;
class Slider;
class Toggle;

/// The controls of the Rehearsal scene, which define the next attack.
class AttackChoice : public Component {
public:
    /// Returns the id of the fighter at this position. `team` and `position` start at 0.
    static std::string GetFighterId(int team, int position);
    static constexpr int TeamSize = 3;

    std::string GetAttackerId() const;
    std::string GetTargetId() const;
    /// Returns a combo with the number of attacks that the `combo` slider shows.
    std::shared_ptr<TurnComboAttackCommand> MakeCombo() const;
    /// Whether the target dies from the attack, or gets into its last stand.
    bool IsDeadly() const;
    bool LeavesLastStand() const;

    // Called by the layout's buttons
    void NextClass() { Choose(characterClass + 1, part); }
    void NextPart() { Choose(characterClass, part + 1); }

protected:
    void OnFirstFrame() override { Choose(0, 0); }

private:
    friend Reflection;

    void Choose(int newClass, int newPart);
    std::shared_ptr<TurnData> MakeAttack() const;

    Ref<Label> ability;
    Ref<Toggle> ranged;
    Ref<Toggle> critical;
    Ref<Toggle> miss;
    Ref<Toggle> counter;
    Ref<Toggle> fromRight;
    Ref<Toggle> death;
    Ref<Toggle> lastStand;
    Ref<Slider> hits;
    Ref<Slider> combo;
    Ref<Slider> attacker;
    Ref<Slider> target;

    int characterClass = 0;
    int part = 0;
};
