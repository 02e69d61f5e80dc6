/*
 * Sorts the picked cards into one column per fighter, in the order in which the fighters act. A
 * column is copied from the template when a card or a speed order first mentions its fighter, and
 * is then found again by fighter id. Setup has to come before that, because a column takes its
 * side and genes only when it is created.
 */
#include "battle/hud/cards/CardPickingController.h"

#include "battle/flow/BattleEventBus.h"
#include "battle/hud/cards/CardPickingSlot.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "localization/LocalizedText.h"
#include "ui/cards/CommonCard.h"

REFLECT(CardPickingController, Component) {
    FIELDS(sampleCardPickingSlot, slotHolder, nowhereCardSlot, roundText);
}

void CardPickingController::OnCreated() {
    using namespace BattleEventId;
    sampleCardPickingSlot->GetObject()->SetActive(false);
    BattleEventBus::AddListener(OnUpdateSpeedOrder, this, &CardPickingController::ShowSpeedOrder);
    BattleEventBus::AddListener(OnUpdateRoundIndex, this, [this](int finished) {
        // The event counts finished rounds, so 0 is shown as round 1.
        roundText->SetTokens({std::to_string(finished + 1)});
    });
}

void CardPickingController::Setup(int ally, std::map<std::string, std::string> customGenes) {
    allyTeam = ally;
    customGenesMap = std::move(customGenes);
}

void CardPickingController::AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) {
    CardPickingSlot& slot = GetOrCreateSlot(card.vexoId, card.team);
    slot.GetObject()->SetActive(true);
    slot.AddCard(view);
    view.GetRootTransform()->SetPosition(from ? *from : nowhereCardSlot->GetTransform()->GetPosition());
    view.AutoReturn();
}

CardPickingSlot& CardPickingController::GetOrCreateSlot(const std::string& fighterId, int team) {
    // For an unknown id this inserts a null entry, and the reference lets the new slot be stored
    // in it below.
    Ref<CardPickingSlot>& slot = pickingSlots[fighterId];
    if (slot) return *slot;
    slot = sampleCardPickingSlot->GetObject()->Copy(slotHolder)->GetComponent<CardPickingSlot>();
    slot->GetObject()->SetActive(true);
    const auto genes = customGenesMap.find(fighterId);
    slot->SetInfo(fighterId, genes == customGenesMap.end() ? "" : genes->second, team == allyTeam);
    return *slot;
}

void CardPickingController::ShowSpeedOrder(const std::vector<FighterInfo>& fighters) {
    // Fighters missing from the list stay hidden but keep their slots, which AddCard can show
    // again.
    for (const auto& [id, slot] : pickingSlots) slot->GetObject()->SetActive(false);
    int order = 0;
    for (const FighterInfo& fighter : fighters) {
        CardPickingSlot& slot = GetOrCreateSlot(fighter.id, fighter.teamIndex);
        slot.GetObject()->SetActive(true);
        // Moving each slot to the end in turn leaves the visible ones in list order.
        slot.GetObject()->SetAsLastSibling();
        slot.SetOrder(++order);
    }
}
