#pragma once

#include <memory>
#include <string>
#include <vector>

// Commands for the figures on the battlefield. Fighters are given by their ids; an empty id means no fighter.

enum class TurnCommandType { None = -1, SingleAttack, ChangePosition, UseItem, ComboAttack };
enum class TurnAttackType { Melee, Range, Support };

struct ITurnCommand {
    virtual ~ITurnCommand() = default;

    virtual TurnCommandType GetCode() const = 0;
    virtual std::string GetOwner() const = 0;

    int processId = 0; ///< The turn that the command belongs to
};

struct HitData {
    bool shouldHit = false; ///< If false, the defender evades
    bool shouldCrit = false;
    int hitDamage = 0;
    float critMultiplier = 0;
};

/// One fighter's attack on another, with one or several hits and possibly a counter-attack.
struct TurnData : ITurnCommand {
    /// Higher counts are clamped to this.
    static constexpr int MaxHits = 32;

    TurnCommandType GetCode() const override { return TurnCommandType::SingleAttack; }
    std::string GetOwner() const override { return attackerId; }

    std::string attackerId;
    std::string defenderId;
    std::string attackAbilityId; ///< The sprite name of the card, such as "beast-horn-02"
    TurnAttackType attackAbilityType = TurnAttackType::Melee;
    std::string defenseAbilityId;
    bool shouldCounter = false;
    int counterDamage = 0;
    bool isCounteringAttack = false; ///< Whether the counter-attack is being played
    int hitIndex = 0;                ///< The current hit; -1 before the first of several

    int GetHitTimes() const { return static_cast<int>(hits.size()); }
    /// Replaces all hits with this many new ones.
    void SetHitTimes(int times);
    /// Null if there's no such hit.
    HitData* GetHitDataAt(int index);
    const HitData* GetHitDataAt(int index) const { return const_cast<TurnData*>(this)->GetHitDataAt(index); }

    /// Returns the current hit as figures show it. During a counter-attack, that is the counter-attack's hit.
    /// Support always hits.
    HitData GetCurrentHit() const;

private:
    std::vector<HitData> hits{1};
};

/// Several attacks by one fighter, played without a pause.
struct TurnComboAttackCommand : ITurnCommand {
    TurnCommandType GetCode() const override { return TurnCommandType::ComboAttack; }
    std::string GetOwner() const override { return GetAttackerId(); }

    // These are the fighters of the first attack.
    std::string GetAttackerId() const { return attacks.empty() ? "" : attacks.front()->attackerId; }
    std::string GetDefenderId() const { return attacks.empty() ? "" : attacks.front()->defenderId; }
    /// Whether any of the attacks causes a counter-attack.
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
