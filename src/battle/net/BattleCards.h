#pragma once

#include <array>
#include <memory>
#include <set>
#include <string>
#include <vector>

class BattleCardInfo;
class RustBattleState;
struct CardState;
struct TeamState;
template <class T>
class ListState;

struct CardDisableInfo {
    std::string cardUniqueId;
    bool isDisable = false;
};

/// The cards of a battle: decks, hands, and the cards picked for the round. Teams are 0 and 1; functions that
/// return a list also accept BothTeams. Before the first full state, there are no cards.
class BattleCards {
public:
    static constexpr int BothTeams = -1;

    int GetDeckCount(int team) const;
    int GetDiscardCount(int team) const;
    /// The size of the hand as players see it: picked cards belong to it until they are played.
    int GetHandCountWithPicks(int team) const;
    std::vector<CardDisableInfo> GetHandCardStates(int team) const;

    // What a fighter's picked cards will add to its values
    int GetPendingDefense(const std::string& fighterId) const;
    int GetPendingAttack(const std::string& fighterId) const;

    // Reasons why a card can't be picked. Both return true for unknown cards.
    bool IsOutOfEnergy(const std::string& uniqueId) const;
    /// Whether the card's fighter has picked as many cards as it may play in a round.
    bool IsComboLimitReached(const std::string& uniqueId) const;
    std::vector<std::string> GetComboLimitedFighters(int team) const;

    /// Null if the card hasn't been seen in this battle.
    static std::shared_ptr<BattleCardInfo> Find(const std::string& uniqueId);
    /// Returns the card with its current values; null if `card` is empty.
    std::shared_ptr<BattleCardInfo> GetCardInfo(const std::shared_ptr<CardState>& card, int team) const;

    void BeginRound(std::shared_ptr<RustBattleState> newBattle);
    /// Called for each card that enters the hand. Counts it as dealt from the deck, unless it was in the hand
    /// earlier in this round and only returns.
    void CountDealt(const CardState& card, int team);
    void CountPlayed(int team) { ++played[IndexOf(team)]; }
    /// How many cards the team plays in this round.
    int GetPlayedCount(int team) const { return played[IndexOf(team)]; }

private:
    static std::size_t IndexOf(int team) { return team == 0 ? 0 : 1; }
    /// Returns an empty team if there's no such team.
    const TeamState& GetTeam(int team) const;
    const std::shared_ptr<ListState<CardState>>& GetPicks(int team) const;
    int SumPicks(const std::string& fighterId, int CardState::*value) const;

    std::shared_ptr<RustBattleState> battle;
    // Number of cards in this round, by team
    std::array<int, 2> dealt{};
    std::array<int, 2> played{};
    std::set<int> seen; ///< Unique ids of all cards that were in a hand in this round
};
