#pragma once

#include <array>
#include <optional>
#include <vector>

// The state of a battle as clients mirror it, and nothing else. Fields.h has the numbers of the fields,
// StateLog.cpp their encoding.

/// A list in which removed entries leave empty slots, so that the others keep their index during a round.
template <class T>
using Slots = std::vector<std::optional<T>>;

struct Card {
    enum Type { Melee, Ranged, Support };

    int id = 0; // the kind of card and its owner (see CardTable)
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
    std::vector<Card> cards; // its four cards
    int number = 0;          // its id in this battle: 1 to 3 or 4 to 6
    int gearType = 0;
    int gearLevel = 0;

    bool Stands() const { return hp > 0 || lastStandTurns > 0; }
};

struct Team {
    std::vector<Fighter> fighters;
    std::vector<int> deck; // a 1 for each card, so that clients can't see the next ones
    Slots<Card> hand;
    std::vector<int> discards;
    int energy = 0;
    bool surrendered = false;
    int index = 0;
};

/// Changes to a fighter's values by buffs, in steps up or down.
struct Levels {
    int attack = 0;
    int speed = 0;
    int morale = 0;
};

struct Buff {
    enum Kind { Attack, Speed, Morale, Poison = 12 };
    static constexpr int endless = -1;

    int kind = Attack;
    int turnsLeft = endless; // how many more cards its bearer plays with it
    Levels levels;
    std::vector<int> fighters; // only the number of its bearer

    int Bearer() const { return fighters[0]; }
};

/// The effect of an artifact: for some rounds, a creature has the class `kind`.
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
    Slots<int> triggered; // cards whose effect was shown
};

/// The card that is being played, and its attack.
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

/// Why a fighter's HP change, if not by an attack: a kind of buff, the unique id of a card, or the rush. -1
/// stands for no buff or card.
struct Cause {
    int buff = -1;
    int card = -1;
    int rush = 0; // the damage of the rush; 0 if it isn't the cause
};

/// The genes of a creature that clients can't look up, one number per byte.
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
    int rounds = 0; // the current round; in a full state, the number of finished rounds
    std::vector<Artifact> artifacts;
    Slots<Curse> curses;
    std::vector<Looks> looks;
};
