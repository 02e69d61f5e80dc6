#include "Computer.h"

void PlayByComputer(Battle& battle, int team) {
    std::vector<Card> hand;
    std::vector<int> useless;
    for (const auto& card : battle.state.teams[team].hand) {
        if (card && card->disabled) useless.push_back(card->uniqueId);
        if (card) hand.push_back(*card);
    }
    battle.Discard(team, useless);
    battle.record.dice.Shuffle(hand);
    for (const Card& card : hand) battle.Pick(team, card.uniqueId); // whatever isn't allowed is refused
    battle.SetReady(team);
}
