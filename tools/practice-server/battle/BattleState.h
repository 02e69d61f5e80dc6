#pragma once

#include <array>
#include <optional>
#include <vector>

// The state of a battle as the clients mirror it, and nothing that they don't. How it travels, and by which
// numbers its fields are known, stands in StateLog.cpp.

/// A list out of which things are taken: the others keep their places until the next round.
template <class T>
using Slots = std::vector<std::optional<T>>;

struct Card {
    enum Type { Melee, Ranged, Support };

    int id = 0; // what it is and whose (CardTable::Pack)
    int type = Melee;
    int attack = 0;
    int shield = 0;
    int uniqueId = 0;
    int energy = 0;
    bool disabled = false;
};

struct Stats {
    int hp = 0;
    int speed = 0;
    int skill = 0;
    int morale = 0;
};

struct Fighter {
    int id = 0;
    int team = 0;
    int position = 0;
    int hp = 0;
    int shield = 0;
    int lastStandTurns = 0;
    int level = 1;
    Stats stats;
    std::vector<Card> cards; // the four it brings
    int number = 0;          // by which the battle knows it: 1 to 3 and 4 to 6
    int gearType = 0;
    int gearLevel = 0;

    bool Stands() const { return hp > 0 || lastStandTurns > 0; }
};

struct Team {
    std::vector<Fighter> fighters;
    std::vector<int> deck; // a 1 for each card, so that nobody reads what comes next
    Slots<Card> hand;
    std::vector<int> discards;
    int energy = 0;
    bool surrendered = false;
    int index = 0;
};

/// Steps up or down, as buffs give them.
struct Levels {
    int attack = 0;
    int speed = 0;
    int morale = 0;
};

struct Buff {
    enum Kind { Attack, Speed, Morale, Poison = 12 };
    static constexpr int endless = -1;

    int kind = Attack;
    int turnsLeft = endless; // cards that its bearer still plays under it
    Levels levels;
    std::vector<int> fighters; // the number of its bearer, the only one
};

/// A creature has for some rounds the class that an artifact gave it.
struct Curse {
    int fighter = 0;
    int kind = 0;
    int roundsLeft = 0;
};

struct Artifact {
    int id = 0;
    int team = 0;
    int kind = 0;
    int rounds = 0;
    bool used = false;
    int level = 1;
};

struct Round {
    std::array<Slots<Card>, 2> picks;
    std::array<bool, 2> ready{};
    std::optional<std::vector<int>> speedOrder;
    std::optional<std::vector<int>> cardOrder;
    Slots<int> triggered; // cards whose effect has just shown
};

/// What a card does while it is played.
struct Turn {
    std::optional<int> card;
    std::optional<int> attacker;
    std::optional<int> defender;
    std::optional<int> hit;
    std::optional<int> crit;
    std::optional<int> damage;
    std::optional<int> hits;
    std::optional<int> strikesBack;
    std::optional<int> damageBack;
};

/// Why somebody's HP change when it is no attack; -1 for no reason.
struct Cause {
    int buff = -1;
    int card = -1;
    int rush = 0; // the damage to come
};

/// Genes of a creature that clients can't look up, a number for each byte.
struct Looks {
    int fighter = 0;
    std::vector<int> genes;
};

struct BattleState {
    std::array<Team, 2> teams;
    Slots<Buff> buffs;
    Round round;
    Turn turn;
    std::optional<int> winner;
    Cause cause;
    bool rush = false;
    int rounds = 0; // the round that is played; in a full state those that are finished
    std::vector<Artifact> artifacts;
    Slots<Curse> curses;
    std::vector<Looks> looks;
};
