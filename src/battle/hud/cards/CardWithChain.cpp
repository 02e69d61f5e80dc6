/*
 * Shows and hides the chain mark of one card: an event that names its cardId switches the mark on,
 * and the clear event switches it off whatever the id.
 */
#include "battle/hud/cards/CardWithChain.h"

#include "battle/flow/BattleEventBus.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/cards/CommonCard.h"

REFLECT(CardWithChain, Component) {
    FIELDS(chainGO, cardId, commonCard);
}

void CardWithChain::OnCreated() {
    BattleEventBus::AddListener(BattleEventId::OnMarkChainCard, this, [this](const std::string& card) {
        if (card == cardId) chainGO->SetActive(true);
    });
    BattleEventBus::AddListener(BattleEventId::OnClearChainCardAll, this,
                                [this] { chainGO->SetActive(false); });
}

void CardWithChain::Hide() {
    // Forgetting the id keeps later events for the old card from switching the mark on.
    cardId.clear();
    GetObject()->SetActive(false);
}
