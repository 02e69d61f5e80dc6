#pragma once

#include "StateLog.h"

#include <cstdint>
#include <limits>
#include <set>
#include <string>
#include <vector>

/// A creature at the start of a battle.
struct Creature {
    Fighter fighter;                // the battle sets its team, position and number
    std::string kind;               // its class
    std::vector<std::string> cards; // the names of its four cards
    std::string genes;              // "0x" and 128 digits; empty for chimeras
};

/// One side of a battle: the player, and what the player brings.
struct Side {
    std::string player; // a client id
    std::string teamId;
    std::string teamName;
    std::vector<Creature> creatures;
    std::optional<Artifact> artifact;
    bool isComputer = false;

    // During the battle
    std::vector<Card> deck; // the last card is drawn first
    std::vector<Card> discards;
    bool hadLastStand = false;
};

/// A random number generator. Its state is saved with the battle.
struct Dice {
    std::uint64_t seed = 0;

    int Roll(int sides); // from 0 to `sides` - 1
    bool Chance(int percent) { return Roll(100) < percent; }
    void Shuffle(std::vector<Card>& cards);
};

/// Forces the result of the next attack, for tests.
struct ForcedAttack {
    bool crit = false;
    bool miss = false;
    int buff = -1; // a Buff::Kind
};

/// The times, in seconds, at which the match must do something by itself.
struct DueTimes {
    static constexpr double never = std::numeric_limits<double>::infinity();

    double computer = never; // the computer plays
    double warning = never;  // players are reminded of the time
    double end = never;      // the round's input ends
};

/// All data of a battle.
struct BattleRecord {
    std::string uuid; // unique, since clients store replays under it
    std::string mode = "pvp";
    std::string ticketOptions; // the options of the first side's ticket, in JSON
    std::int64_t began = 0;
    std::array<Side, 2> sides;
    std::optional<int> stage; // set in PvE battles, which have no time limit
    std::vector<Side> scenes; // in PvE: the second side in each scene
    int scene = 0;

    StateLog log;
    int lastCard = 0; // the latest unique id of a card; the numbering continues in the next scene
    Dice dice;
    ForcedAttack nextAttack;
    int critChance = 10;
    int missChance = 5;
    int rushFrom = 8;   // the first round of the rush
    int strength = 100; // of the computer: the percentage of good choices

    DueTimes due;
    std::array<int, 2> handSizes{}; // at the start of the round
    bool isResultSent = false;      // for the current scene
    std::string reward;             // the message about the rewards, as it was sent
    std::set<std::string> watchers;
};
