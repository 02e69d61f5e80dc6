#pragma once

#include "StateLog.h"

#include <cstdint>
#include <limits>
#include <set>
#include <string>
#include <vector>

/// A creature as it goes into a battle.
struct Creature {
    Fighter fighter;                // who it is; where it stands is for the battle to say
    std::string kind;               // its class
    std::vector<std::string> cards; // the names of its four
    std::string genes;              // as "0x" and 128 digits; chimeras have none
};

/// One of the two who play, and what they bring.
struct Side {
    std::string player; // a client id
    std::string teamId;
    std::string teamName;
    std::vector<Creature> creatures;
    std::optional<Artifact> artifact;
    bool isComputer = false;

    // While the battle goes on
    std::vector<Card> deck; // the last is drawn first
    std::vector<Card> discards;
    bool hadLastStand = false;
};

/// Dice that go on where they were when the record is kept.
struct Dice {
    std::uint64_t seed = 0;

    int Roll(int sides); // from 0
    bool Chance(int percent) { return Roll(100) < percent; }
    void Shuffle(std::vector<Card>& cards);
};

/// What the next attack is made to do, so that nobody has to wait for luck.
struct ForcedAttack {
    bool crit = false;
    bool miss = false;
    int buff = -1;
};

/// When something is due without anybody's doing, in seconds.
struct DueTimes {
    static constexpr double never = std::numeric_limits<double>::infinity();

    double computer = never; // plays
    double warning = never;
    double end = never; // of the round's input
};

/// Everything that there is to know about one battle.
struct BattleRecord {
    std::string uuid; // never the same twice, since clients keep replays
    std::string mode = "pvp";
    std::string ticketOptions; // what the first side's ticket asked for, as JSON
    std::int64_t began = 0;
    std::array<Side, 2> sides;
    std::optional<int> stage; // without another player and without a clock
    std::vector<Side> scenes; // the second sides there, one after the other
    int scene = 0;

    StateLog log;
    int lastCard = 0; // unique ids count through all scenes
    Dice dice;
    ForcedAttack nextAttack;
    int critChance = 10;
    int missChance = 5;
    int rushFrom = 8;   // its first round
    int strength = 100; // of the computer: how many in a hundred of its choices are good ones

    DueTimes due;
    std::array<int, 2> handSizes{}; // when the round began
    bool isResultSent = false;      // how the scene ended
    std::string reward;             // as it was told
    std::set<std::string> watchers;
};
