/*
 * Chooses between the three looks of the ready button. Events for the phase, energy and armour
 * lead to UpdateMode, which puts waiting first and otherwise asks the battle data if a hand card
 * can be played. SetMode then applies the highlight, the click state and the text together. Init
 * has to set the team before the first event, or the cards of team 0 are checked.
 */
#include "battle/hud/popups/CardBattleReadyButton.h"

#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/net/BattleCards.h"
#include "battle/net/IBattleDataProcessor.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/widgets/motion/Hop.h"

#include <algorithm>

REFLECT(CardBattleReadyButton, Component) {
    FIELDS(highlight, label);
}

void CardBattleReadyButton::OnCreated() {
    using namespace BattleEventId;
    BattleEventBus::AddListener(OnPlayerPhaseChanged, this, [this](PlayerPhase phase) {
        isWaiting = phase == PlayerPhase::WaitingOpponent;
        UpdateMode();
    });
    // Picking a card can make others unplayable. A free card doesn't change the energy, but every picked card
    // raises the event for its fighter's armour.
    BattleEventBus::AddListener(OnUpdateEnergy, this, &CardBattleReadyButton::UpdateMode);
    BattleEventBus::AddListener(OnSetCharacterArmor, this, &CardBattleReadyButton::UpdateMode);
    SetMode(Mode::Normal);
}

void CardBattleReadyButton::UpdateMode() {
    // This comes first, so that an energy or armour event can't make the button clickable again.
    if (isWaiting) return SetMode(Mode::Waiting);
    SetMode(HasPlayableCard() ? Mode::Normal : Mode::Highlight);
}

bool CardBattleReadyButton::HasPlayableCard() const {
    const auto* battle = Locator<IBattleDataProcessor>::Instance();
    if (!battle) return false;
    const BattleCards& cards = battle->GetCards();
    return std::ranges::any_of(cards.GetHandCardStates(myTeam), [&](const CardDisableInfo& card) {
        // One card that passes all three checks is enough. An empty hand has none, so the button
        // is highlighted.
        return !card.isDisable && !cards.IsOutOfEnergy(card.cardUniqueId) &&
               !cards.IsComboLimitReached(card.cardUniqueId);
    });
}

void CardBattleReadyButton::SetMode(Mode mode) {
    // The hop has to be decided before the highlight is switched on, so that it happens once and
    // not with every update.
    if (mode == Mode::Highlight && !highlight->IsActive()) Hop(this);
    highlight->SetActive(mode == Mode::Highlight);
    Inside<Button>(*this).SetInteractable(mode != Mode::Waiting);
    label->SetText(mode == Mode::Waiting ? "locid.battle.waiting" : "locid.battle.ready");
}
