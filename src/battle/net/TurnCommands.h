#pragma once

#include <memory>
#include <string>
#include <vector>

// What figures act out. A fighter is named by its id; an empty one stands for nobody.

enum class TurnCommandType { None = -1, SingleAttack, ChangePosition, UseItem, ComboAttack };
enum class TurnAttackType { Melee, Range, Support };

struct ITurnCommand {
    virtual ~ITurnCommand() = default;

    virtual TurnCommandType GetCode() const = 0;
    virtual std::string GetOwner() const = 0;

    int processId = 0; ///< The turn that it belongs to.
};

struct HitData {
    bool shouldHit = false; ///< Otherwise the defender evades.
    bool shouldCrit = false;
    int hitDamage = 0;
    float critMultiplier = 0;
};

/// One fighter's attack on another, in one or several hits, and what comes back.
struct TurnData : ITurnCommand {
    /// More hits count as this many.
    static constexpr int MaxHits = 32;

    TurnCommandType GetCode() const override { return TurnCommandType::SingleAttack; }
    std::string GetOwner() const override { return attackerId; }

    std::string attackerId;
    std::string defenderId;
    std::string attackAbilityId; ///< The sprite of the card, such as "beast-horn-02".
    TurnAttackType attackAbilityType = TurnAttackType::Melee;
    std::string defenseAbilityId;
    bool shouldCounter = false;
    int counterDamage = 0;
    bool isCounteringAttack = false; ///< The counter attack is being played.
    int hitIndex = 0;                ///< The hit being played; -1 before the first of several.

    int GetHitTimes() const { return static_cast<int>(hits.size()); }
    /// Forgets the hits that there were.
    void SetHitTimes(int times);
    /// None for a hit that there isn't.
    HitData* GetHitDataAt(int index);
    const HitData* GetHitDataAt(int index) const { return const_cast<TurnData*>(this)->GetHitDataAt(index); }

    /// The hit being played, as figures show it: that of the counter attack while it is played, and support
    /// never misses.
    HitData GetCurrentHit() const;

private:
    std::vector<HitData> hits{1};
};

/// Several attacks by one fighter, played in one go.
struct TurnComboAttackCommand : ITurnCommand {
    TurnCommandType GetCode() const override { return TurnCommandType::ComboAttack; }
    std::string GetOwner() const override { return GetAttackerId(); }

    // Those of the first attack
    std::string GetAttackerId() const { return attacks.empty() ? "" : attacks.front()->attackerId; }
    std::string GetDefenderId() const { return attacks.empty() ? "" : attacks.front()->defenderId; }
    /// Whether any of them is answered.
    bool ShouldCounter() const;

    std::vector<std::shared_ptr<TurnData>> attacks;
};

struct TurnChangePositionCommand : ITurnCommand {
    TurnCommandType GetCode() const override { return TurnCommandType::ChangePosition; }
    std::string GetOwner() const override { return fighterId; }

    std::string fighterId;
    int newPosition = 0;
    bool isLeftSide = false;
};

struct TurnUseItemCommand : ITurnCommand {
    TurnCommandType GetCode() const override { return TurnCommandType::UseItem; }
    std::string GetOwner() const override { return fighterId; }

    std::string fighterId;
};
