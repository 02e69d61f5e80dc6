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

/// The cards of a battle: decks, hands, and what is picked for the round. Teams are 0 and 1; functions that
/// return a list also take BothTeams. Before the first full state there are no cards.
class BattleCards {
public:
    static constexpr int BothTeams = -1;

    int GetDeckCount(int team) const;
    int GetDiscardCount(int team) const;
    /// The hand as players count it: picked cards belong to it until they are played.
    int GetHandCountWithPicks(int team) const;
    std::vector<CardDisableInfo> GetHandCardStates(int team) const;

    // What the picked cards will give a fighter
    int GetPendingDefense(const std::string& fighterId) const;
    int GetPendingAttack(const std::string& fighterId) const;

    // Whether a card can't be picked. True also for one that isn't known.
    bool IsOutOfEnergy(const std::string& uniqueId) const;
    /// Its fighter has picked as many as it may play in a round.
    bool IsComboLimitReached(const std::string& uniqueId) const;
    std::vector<std::string> GetComboLimitedFighters(int team) const;

    /// None for a card that hasn't been seen in this battle.
    static std::shared_ptr<BattleCardInfo> Find(const std::string& uniqueId);
    /// The same of the card's state, with all its numbers; none when the state means no card.
    std::shared_ptr<BattleCardInfo> GetCardInfo(const std::shared_ptr<CardState>& card, int team) const;

    void BeginRound(std::shared_ptr<RustBattleState> newBattle);
    /// A card came into the hand. It came from the deck, unless it had been there before.
    void CountDealt(const CardState& card, int team);
    void CountPlayed(int team) { ++played[IndexOf(team)]; }
    /// In this round.
    int GetPlayedCount(int team) const { return played[IndexOf(team)]; }

private:
    static std::size_t IndexOf(int team) { return team == 0 ? 0 : 1; }
    /// An empty one when there is none.
    const TeamState& GetTeam(int team) const;
    const std::shared_ptr<ListState<CardState>>& GetPicks(int team) const;
    int SumPicks(const std::string& fighterId, int CardState::*value) const;

    std::shared_ptr<RustBattleState> battle;
    // By team, in this round
    std::array<int, 2> dealt{};
    std::array<int, 2> played{};
    std::set<int> seen; ///< Unique ids of cards that were in a hand in this round.
};
