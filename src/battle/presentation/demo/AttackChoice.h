#pragma once

#include "battle/net/TurnCommands.h"
#include "engine/core/Component.h"

#include <string>

class Label;
class Slider;
class Toggle;

/// The buttons of the scene Rehearsal, which say how an attack is to go.
class AttackChoice : public Component {
public:
    /// Who stands there; teams and places count from 0.
    static std::string GetFighterId(int team, int position);
    static constexpr int TeamSize = 3;

    std::string GetAttackerId() const;
    std::string GetTargetId() const;
    /// One attack or several.
    std::shared_ptr<TurnComboAttackCommand> MakeCombo() const;
    /// What a hit leaves of who is struck.
    bool IsDeadly() const;
    bool LeavesLastStand() const;

    // For the layout's buttons.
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
