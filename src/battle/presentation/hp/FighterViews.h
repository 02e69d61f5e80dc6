#pragma once

#include <string>

// Interfaces for showing a fighter's state in a battle. "Sync" functions show a value at once; "Update"
// functions animate the change.

struct IFighterHpView {
    virtual ~IFighterHpView() = default;

    /// `characterClass` is a CharacterClass.
    virtual void SetClass(int characterClass) = 0;
    /// Updates how many turns a curse has left. At 0, the curse ends.
    virtual void UpdateCursed(const std::string& spriteName, int turns) = 0;
    /// Curses have the names of the artifacts that cause them, such as "beast_lv1". An empty name means that
    /// there's no curse.
    virtual void SetCursed(const std::string& primaryName, int primaryTurns, const std::string& secondaryName,
                           int secondaryTurns) = 0;
    virtual void SyncHP(int hp, int maxHp) = 0;
    virtual void UpdateHP(int hp, int maxHp) = 0;
    /// Sets how many turns the fighter can still act after its HP have run out. At 0, it's out of the battle.
    virtual void SyncLastStand(int points) = 0;
    /// `type` is 1 for HP, 2 for speed and 0 if there's no gear.
    virtual void SetGear(int type, int level) = 0;
};

struct IFighterShieldView {
    virtual ~IFighterShieldView() = default;

    virtual void SyncShield(int shield) = 0;
    virtual void UpdateShield(int shield) = 0;
};

struct IFighterBuffView {
    virtual ~IFighterBuffView() = default;

    virtual void ResetBuffs() = 0;
    /// Buffs have the names of their icons, such as "attack-up-stroke".
    virtual void AddBuff(const std::string& id, int count) = 0;
    virtual void RemoveBuff(const std::string& id) = 0;
};
