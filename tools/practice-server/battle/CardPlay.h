#pragma once

#include "Battle.h"

/// One card of a round that is played: an attack, what the card does besides, and what comes back.
class CardPlay {
public:
    CardPlay(Battle& battle, const Card& card);
    void Run();

    // What effects are made of. Each tells whether it came to anything.
    bool GiveBuff(const Fighter& bearer, Buff::Kind kind, Levels levels, int turns);
    bool HealOwner(int hp);
    bool DrawCards(int count);
    bool GainEnergy(int energy);

    Fighter& owner;
    Fighter* target = nullptr; // while there is an attack
    bool hasHit = false;

private:
    Fighter& FindTarget();
    void Attack();
    double GetDamage() const;
    void Hurt(Fighter& fighter, int damage, int hits);
    void StrikeBack();
    void WearOffBuffs();
    void Poison();
    void Fall(const Fighter& fighter);
    void ShowEffect(const Card& card);

    Battle& battle;
    BattleState& state;
    StateLog& log;
    const Card card;
    const CardTable::Ability& ability;
};

/// What the card does besides attacking (Effects.cpp); tells whether it came to anything.
bool ApplyEffect(CardPlay& play, const CardTable::Ability& ability);
