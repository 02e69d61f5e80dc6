#include "Computer.h"

#include "CardPlay.h"

#include <algorithm>

namespace {

/// Predicts the enemies' state after the cards that were picked so far.
class Forecast {
public:
    Forecast(Battle& battle, int team)
        : battle(battle)
        , enemies(battle.state.teams[1 - team].fighters) {}

    /// Returns how much the card is worth in relation to its energy.
    double GetWorth(const Card& card) {
        constexpr double lastStandWorth = 60; // each hit shortens a last stand, whatever its damage
        constexpr double shieldWorth = 0.5;   // not every creature is attacked
        constexpr double energyWorth = 100;   // as much as a card that it pays for
        double worth = shieldWorth * card.shield;
        if (const Fighter* target = CardPlay::FindTarget(enemies, card))
            worth += target->hp > 0 ? std::min<double>(GetDamage(card, *target), target->hp) : lastStandWorth;
        if (battle.cards.FindAbility(card).effect == "energy") worth += energyWorth;
        constexpr double leastCost = 0.2; // free cards still take one of four places
        return worth / (card.energy + leastCost);
    }
    void Add(const Card& card) {
        Fighter* target = CardPlay::FindTarget(enemies, card);
        if (!target) return;
        if (target->hp > 0) {
            target->hp = std::max(target->hp - static_cast<int>(GetDamage(card, *target)), 0);
        } else {
            target->lastStandTurns--;
        }
    }

private:
    double GetDamage(const Card& card, const Fighter& target) const {
        return CardPlay::GetDamage(battle, card, target);
    }

    Battle& battle;
    std::vector<Fighter> enemies;
};

/// Fighters do more damage to some classes than to others. Returns how much this would favour the team over
/// its enemies, if everybody attacked the next target and `changed` had the class `kind`.
double GetClassAdvantage(const Battle& battle, int team, const Fighter& changed, std::optional<int> kind) {
    const auto getClass = [&](const Fighter& fighter) {
        return fighter.number == changed.number ? kind : GetCurrentClass(battle.record, fighter);
    };
    double advantage = 0;
    for (const Team& side : battle.state.teams) {
        // Until the battle ends, somebody stands in each team.
        const auto target =
            std::ranges::find_if(battle.state.teams[1 - side.index].fighters, &Fighter::Stands);
        for (const Fighter& fighter : side.fighters) {
            if (!fighter.Stands()) continue;
            const double factor = GetClassFactor(getClass(fighter), getClass(*target));
            advantage += side.index == team ? factor : -factor;
        }
    }
    return advantage;
}

/// Casts the artifact on the fighter where it helps most, if it helps enough.
void CastArtifact(Battle& battle, int team) {
    const auto artifact = std::ranges::find(battle.state.artifacts, team, &Artifact::team);
    if (artifact == battle.state.artifacts.end() || artifact->used) return;
    double most = 0.3; // less isn't worth it
    int best = 0;
    for (const Team& side : battle.state.teams) {
        for (const Fighter& fighter : side.fighters) {
            if (!fighter.Stands()) continue;
            const std::optional<int> currentClass = GetCurrentClass(battle.record, fighter);
            const double gain = GetClassAdvantage(battle, team, fighter, artifact->kind) -
                                GetClassAdvantage(battle, team, fighter, currentClass);
            if (gain <= most) continue;
            most = gain;
            best = fighter.number;
        }
    }
    if (best) battle.CastArtifact(team, best);
}

} // namespace

void PlayByComputer(Battle& battle, int team) {
    Dice& dice = battle.record.dice;
    const auto rollForGoodChoice = [&] { return dice.Chance(battle.record.strength); };
    std::vector<Card> hand;
    std::vector<int> useless;
    for (const auto& card : battle.state.teams[team].hand) {
        if (card && card->disabled) useless.push_back(card->uniqueId);
        if (card && !card->disabled) hand.push_back(*card);
    }
    battle.Discard(team, useless);
    if (rollForGoodChoice()) CastArtifact(battle, team);
    dice.Shuffle(hand);
    Forecast forecast(battle, team);
    const auto getWorth = [&](const Card& card) { return forecast.GetWorth(card); };
    while (!hand.empty()) {
        if (rollForGoodChoice()) {
            const auto best = std::ranges::max_element(hand, {}, getWorth);
            std::swap(*best, hand.back());
        }
        const Card card = hand.back();
        hand.pop_back();
        const std::string_view error = battle.Pick(team, card.uniqueId); // an error if it isn't allowed
        if (error.empty()) forecast.Add(card);
    }
    battle.SetReady(team);
}
