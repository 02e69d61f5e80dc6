#pragma once

#include "Battle.h"

/// One card of a round that is played: an attack, what the card does besides, and what comes back.
class CardPlay {
public:
    CardPlay(Battle& battle, const Card& card);
    void Run();

    // What can be known before
    /// Whom the card will hit; nobody when it attacks nobody, or when nobody stands.
    static Fighter* FindTarget(std::vector<Fighter>& enemies, const Card& card);
    /// Of an attack that lands, without luck.
    static double GetDamage(Battle& battle, const Card& card, const Fighter& target);

    // What effects are made of. Each tells whether it came to anything.
    bool GiveBuff(const Fighter& bearer, Buff::Kind kind, Levels levels, int turns);
    bool HealOwner(int hp);
    bool DrawCards(int count);
    bool GainEnergy(int energy);

    Fighter& owner;
    Fighter* target = nullptr; // while there is an attack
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

/// The class that counts for a fighter right now; none for chimeras, which are neither strong nor weak.
std::optional<int> GetCurrentClass(const BattleRecord& record, const Fighter& fighter);
/// By how much the classes of two make an attack stronger or weaker.
double GetClassFactor(std::optional<int> attacker, std::optional<int> defender);

/// What the card does besides attacking (Effects.cpp); tells whether it came to anything.
bool ApplyEffect(CardPlay& play, const CardTable::Ability& ability);
