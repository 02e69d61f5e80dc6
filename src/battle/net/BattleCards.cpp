/*
 * Answers questions about decks, hands and picks from the battle that BeginRound last received.
 * Counts read the state's lists directly, while card details pass through GetCardInfo, which
 * registers the card in the CardRegistry and fills in its current values; Find looks cards up
 * there by unique id. The counters and the set of seen ids cover one round, and BeginRound resets
 * them.
 */
#include "battle/net/BattleCards.h"

#include "app/Main.h"
#include "app/constants/GameConstants.h"
#include "app/kit/Locator.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/OrderedMap.h"

#include <algorithm>
#include <cstdint>

namespace {

int CountIn(const auto& list) {
    return static_cast<int>(std::ranges::distance(NonNull(list)));
}

/// Returns this team, or both teams for BothTeams.
std::vector<int> ListTeams(int team) {
    return team == BattleCards::BothTeams ? std::vector{0, 1} : std::vector{team};
}

} // namespace

const TeamState& BattleCards::GetTeam(int team) const {
    // Stands in while there is no battle, so that callers can read counts and lists without
    // checking.
    static const TeamState none;
    return battle ? battle->GetTeam(team) : none;
}

const std::shared_ptr<ListState<CardState>>& BattleCards::GetPicks(int team) const {
    static const RoundState none;
    const RoundState& round = battle && battle->state->Round ? *battle->state->Round : none;
    return team == 0 ? round.FirstPlayerCards : round.SecondPlayerCards;
}

void BattleCards::BeginRound(std::shared_ptr<RustBattleState> newBattle) {
    battle = std::move(newBattle);
    dealt = {};
    played = {};
    seen.clear();
    for (const int team : {0, 1}) {
        // Cards already in hand count as seen, so CountDealt doesn't take them for new ones.
        // `battle` has to be set before this, as GetTeam reads it.
        for (const auto& card : NonNull(GetTeam(team).ActiveCardDeck)) seen.insert(card->UniqueId);
    }
}

void BattleCards::CountDealt(const CardState& card, int team) {
    const bool isNew = seen.insert(card.UniqueId).second;
    if (isNew) ++dealt[IndexOf(team)];
}

int BattleCards::GetDeckCount(int team) const {
    // Cards counted as dealt are taken off the size in the state: 20 cards with 3 dealt give 17.
    // The result stays at 0 if more were dealt than the state lists.
    return std::max(CountIn(GetTeam(team).SecretCardDeck) - dealt[IndexOf(team)], 0);
}

int BattleCards::GetDiscardCount(int team) const {
    return CountIn(GetTeam(team).DiscardCardDeck);
}

int BattleCards::GetHandCountWithPicks(int team) const {
    const auto& round = battle ? battle->state->Round : nullptr;
    // Once the round has a card order, its picks count as played. With 4 cards in hand and 2
    // picked, the result is 6 before that and 4 afterwards.
    const bool isPlayed = round && CountIn(round->CardOrder) > 0;
    return CountIn(GetTeam(team).ActiveCardDeck) + (isPlayed ? 0 : CountIn(GetPicks(team)));
}

std::vector<CardDisableInfo> BattleCards::GetHandCardStates(int team) const {
    std::vector<CardDisableInfo> states;
    for (const int each : ListTeams(team)) {
        for (const auto& card : NonNull(GetTeam(each).ActiveCardDeck)) {
            if (const auto info = GetCardInfo(card, each)) states.push_back({info->uniqueId, card->Disabled});
        }
    }
    return states;
}

// `value` selects the member to add up. The picks of both teams are searched, so the caller
// needn't know the fighter's team.
int BattleCards::SumPicks(const std::string& fighterId, int CardState::*value) const {
    std::int64_t sum = 0;
    for (const int team : {0, 1}) {
        for (const auto& card : NonNull(GetPicks(team))) {
            const auto info = GetCardInfo(card, team);
            if (info && info->vexoId == fighterId) sum += (*card).*value;
        }
    }
    return static_cast<int>(sum);
}

int BattleCards::GetPendingDefense(const std::string& fighterId) const {
    return SumPicks(fighterId, &CardState::Defense);
}

int BattleCards::GetPendingAttack(const std::string& fighterId) const {
    return SumPicks(fighterId, &CardState::Attack);
}

bool BattleCards::IsOutOfEnergy(const std::string& uniqueId) const {
    const auto card = Find(uniqueId);
    // A card that costs 0 is affordable whatever the team's energy; one that costs 3 isn't with 2.
    return !card || (card->energy != 0 && GetTeam(card->team).Energy < card->energy);
}

bool BattleCards::IsComboLimitReached(const std::string& uniqueId) const {
    const auto card = Find(uniqueId);
    // A missing battle or round also counts as reached, which rules out a pick.
    if (!card || !battle || !battle->state->Round) return true;
    const auto limited = GetComboLimitedFighters(card->team);
    return std::ranges::find(limited, card->vexoId) != limited.end();
}

std::vector<std::string> BattleCards::GetComboLimitedFighters(int team) const {
    OrderedMap<std::string, int> picks;
    for (const int each : ListTeams(team)) {
        for (const auto& card : NonNull(GetPicks(each))) {
            if (const auto info = GetCardInfo(card, each)) picks[info->vexoId]++;
        }
    }
    std::vector<std::string> fighters;
    for (const auto& [fighter, count] : picks) {
        // Reaching the limit is enough, since one more pick would exceed it.
        if (count >= GameConstants::ComboCardLimit) fighters.push_back(fighter);
    }
    return fighters;
}

std::shared_ptr<BattleCardInfo> BattleCards::Find(const std::string& uniqueId) {
    return Locator<CardRegistry>::Instance()->GetByUniqueId(uniqueId);
}

std::shared_ptr<BattleCardInfo> BattleCards::GetCardInfo(const std::shared_ptr<CardState>& card,
                                                         int team) const {
    // Id 0 marks an empty card. For any other, `battle` must be set; the lists from GetTeam and
    // GetPicks are empty without one, so cards found there meet this.
    if (!card || card->CardId == 0) return nullptr;
    const int number = BattleCardInfo::FighterIndexFromPackedId(card->CardId);
    const int fighterId = battle->FindFighterIdByIndex(number);
    // A card of an unknown fighter is still registered, under fighter id 0.
    if (fighterId == -1) Log::Warning("Invalid findex:{0}", number);
    // Both ids become decimal text, so the card with unique id 57 is looked up as "57" in Find.
    auto info = Locator<CardRegistry>::Instance()->RegisterCard(
        std::max(fighterId, 0), std::to_string(card->CardId), std::to_string(card->UniqueId));
    if (!info) return nullptr;
    info->team = team;
    info->attackStats = card->Attack;
    info->defenseStats = card->Defense;
    info->energy = card->Energy;
    const auto fighter = battle->FindFighterById(info->vexoId);
    info->fighterLevel = fighter ? fighter->characterLevel : 1;
    return info;
}
