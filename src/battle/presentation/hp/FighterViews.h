#pragma once

#include <string>

// What a battle tells about a fighter, for whoever shows it. "Sync" shows a value at once, "Update" lets it
// run there.

struct IFighterHpView {
    virtual ~IFighterHpView() = default;

    /// A number of CharacterClass.
    virtual void SetClass(int characterClass) = 0;
    /// The turns that are left of one of its curses, which ends with none.
    virtual void UpdateCursed(const std::string& spriteName, int turns) = 0;
    /// Curses are called like the artifacts that bring them, such as "beast_lv1"; an empty name is none.
    virtual void SetCursed(const std::string& primaryName, int primaryTurns, const std::string& secondaryName,
                           int secondaryTurns) = 0;
    virtual void SyncHP(int hp, int maxHp) = 0;
    virtual void UpdateHP(int hp, int maxHp) = 0;
    /// The turns that it still has once its health is gone. Without any it is out.
    virtual void SyncLastStand(int points) = 0;
    /// For health is 1, for speed 2, below there is none.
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
    /// Buffs are called like their icons, such as "attack-up-stroke".
    virtual void AddBuff(const std::string& id, int count) = 0;
    virtual void RemoveBuff(const std::string& id) = 0;
};
