#pragma once

#include "BattleRecord.h"
#include "CardTable.h"

#include <string_view>

/// The rules of battles, without sockets or a clock. After BeginRound both sides pick cards; once both are
/// ready, PlayRound plays them. All changes are written to the record's log. CardPlay.cpp plays a single
/// card, Effects.cpp has the effects of cards.
class Battle {
public:
    enum Result { FirstWins, SecondWins, Draw, NextScene = 8 };

    /// Each class is strong against the next, and the last against the first. Artifacts use the same order.
    static constexpr std::array<std::string_view, 6> classes{"plant",   "aquatic", "beast",
                                                             "reptile", "bug",     "bird"};

    Battle(BattleRecord start, const CardTable& cards); // must contain the sides
    Battle(const Battle&) = delete;

    void BeginRound();
    void PlayRound();
    void BeginRush(); // from now on, everybody is hurt at the end of each round
    /// Replaces the hands with all four cards of each standing creature, which then cost no energy. Also
    /// gives these creatures all kinds of buffs that they don't have yet.
    void FillHandsAndBuffs();
    void End(Result result);
    void EnterNextScene(); // after the result NextScene; BeginRound must follow

    /// The inputs of players. The functions return an error, which is empty if the input was accepted.
    /// Repeating an input changes nothing.
    using Error = std::string_view;
    Error Pick(int team, int card);
    Error Undo(int team, const std::vector<int>& cards);
    Error CastArtifact(int team, int fighter);
    void Discard(int team, const std::vector<int>& cards);
    void SetReady(int team);
    void Surrender(int team);

    bool IsRoundReady() const { return state.round.ready[0] && state.round.ready[1]; }
    bool IsOver() const { return state.winner && *state.winner != NextScene; }
    int HandSize(int team) const; // without the cards of defeated creatures
    Fighter& GetFighter(int number) { return state.teams.at((number - 1) / 3).fighters.at((number - 1) % 3); }
    int GetBuffLevel(const Fighter& fighter, int Levels::*kind) const; // the sum of all its buffs
    bool IsBeaten(int team) const;                                     // whether none of its creatures stands

    void DrawCard(int team); // if the deck isn't empty
    void GainEnergy(int team, int energy);

    BattleRecord record;
    BattleState& state = record.log.state;
    const CardTable& cards;

private:
    bool IsInputClosed(int team) const { return state.winner || state.round.ready[team]; }
    void AddFighters(int team);
    void BuildDeck(int team);
    void CleanUpRound(int team);
    std::vector<int> SpeedOrder() const;
    void DealRushDamage();
};
