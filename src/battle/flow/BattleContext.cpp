/*
 * Tells the phases when to wait, and works out which cards in the hand can be played.
 */
#include "battle/flow/BattleContext.h"

#include "battle/hud/cards/CardLayerController.h"

bool BattleContext::IsBusy() const {
    return cards.IsBusy() || !syncActions.empty();
}

void BattleContext::SyncPlayableCards() const {
    if (config.IsWatching()) return;
    std::vector<std::string> playable;
    if (!hasFinishedInput && (phase == PlayerPhase::Syncing || phase == PlayerPhase::Inputing)) {
        for (const CardDisableInfo& card : battle.GetCards().GetHandCardStates(config.mainViewTeam)) {
            if (!card.isDisable) playable.push_back(card.cardUniqueId);
        }
    }
    // An empty list is passed on too: it withdraws the cards that could be played before.
    cards.SetPlayableUniqueCardIds(std::move(playable));
}
