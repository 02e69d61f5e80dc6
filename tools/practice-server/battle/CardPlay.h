#pragma once

#include "Battle.h"

/// Plays one card of a round: the attack, the card's effect, and the enemy striking back.
class CardPlay {
public:
    CardPlay(Battle& battle, const Card& card);
    void Run();

    // The computer also uses these two to choose its cards.
    /// Returns the fighter that the card will hit; null if the card doesn't attack or no enemy stands.
    static Fighter* FindTarget(std::vector<Fighter>& enemies, const Card& card);
    /// Returns the damage of an attack that hits, without a critical hit.
    static double GetDamage(Battle& battle, const Card& card, const Fighter& target);

    // The building blocks of effects. They return whether anything changed.
    bool GiveBuff(const Fighter& bearer, Buff::Kind kind, Levels levels, int turns);
    bool HealOwner(int hp);
    bool DrawCards(int count);
    bool GainEnergy(int energy);

    Fighter& owner;
    Fighter* target = nullptr; // null if the card doesn't attack
    bool hasHit = false;

private:
    void Attack();
    void Hurt(Fighter& fighter, int damage, int hits);
    void ShortenLastStand(Fighter& fighter, int turns);
    void StrikeBack();
    void TickBuffs();
    void ApplyPoison();
    void OnDefeated(const Fighter& fighter);
    void ShowEffect(const Card& card);

    Battle& battle;
    BattleState& state;
    StateLog& log;
    const Card card;
    const CardTable::Ability& ability;
};

/// Returns a fighter's current class; empty for chimeras, which are neither strong nor weak against others.
std::optional<int> GetCurrentClass(const BattleRecord& record, const Fighter& fighter);
/// Returns the factor by which the classes of attacker and defender change the damage.
double GetClassFactor(std::optional<int> attacker, std::optional<int> defender);

/// Applies the card's effect besides attacking (Effects.cpp). Returns whether anything changed.
bool ApplyEffect(CardPlay& play, const CardTable::Ability& ability);
