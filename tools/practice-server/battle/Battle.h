#pragma once

#include "BattleRecord.h"
#include "CardTable.h"

#include <string_view>

/// The rules of play, without sockets and without a clock. A round begins, both sides pick cards, and when
/// both are ready it is played; what happens is told in the record's log. How a card is played stands in
/// CardPlay.cpp, what it does besides attacking in Effects.cpp.
class Battle {
public:
    enum Result { FirstWins, SecondWins, Draw, NextScene = 8 };

    /// Each class is strong against the next, the last one against the first. Artifacts are numbered alike.
    static constexpr std::array<std::string_view, 6> classes{"plant",   "aquatic", "beast",
                                                             "reptile", "bug",     "bird"};

    Battle(BattleRecord start, const CardTable& cards); // the sides have to stand in the record
    Battle(const Battle&) = delete;

    void BeginRound();
    void PlayRound();
    void BeginRush(); // from now on everybody is hurt at the end of a round
    /// As full as it gets: each who stands has four cards for nothing and eight buffs.
    void FillHandsAndBuffs();
    void End(Result result);
    void EnterNextScene(); // after the result NextScene; its first round has to begin yet

    /// What players do. Each gives the reason why it can't be done, or nothing; what is done already can be
    /// done again and changes nothing.
    using Error = std::string_view;
    Error Pick(int team, int card);
    Error Undo(int team, const std::vector<int>& cards);
    Error CastArtifact(int team, int fighter);
    void Discard(int team, const std::vector<int>& cards);
    void SetReady(int team);
    void Surrender(int team);

    bool IsRoundReady() const { return state.round.ready[0] && state.round.ready[1]; }
    bool IsOver() const { return state.winner && *state.winner != NextScene; }
    int HandSize(int team) const; // without the cards of the fallen
    Fighter& GetFighter(int number) { return state.teams.at((number - 1) / 3).fighters.at((number - 1) % 3); }
    int GetBuffLevel(const Fighter& fighter, int Levels::*kind) const; // from all its buffs
    bool IsBeaten(int team) const;                                     // nobody stands any more

    void DrawCard(int team); // if there is one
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
