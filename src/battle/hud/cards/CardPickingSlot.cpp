/*
 * Shows one fighter's picks as a stack that arranges itself. AddCard only hands a view to
 * itemHolder, and OnFrame then moves its active children towards places that follow from their
 * sibling order, so nothing has to be updated when a card comes or goes. Listeners only set flags
 * or toggle objects, and those about a fighter compare its id with vexoId. SetInfo therefore has
 * to run first; it also creates the face that SetOrder needs.
 */
#include "battle/hud/cards/CardPickingSlot.h"

#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/hud/cards/BattleAvatarController.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(CardPickingSlot, Component) {
    FIELDS(root, itemHolder, emptyCard, undoButton, temporaryDamage, temporaryDamageText, itemHeight);
    METHODS(RequestUndo);
}

void CardPickingSlot::OnCreated() {
    using namespace BattleEventId;
    emptyCard->SetActive(false);
    undoButton->SetActive(false);
    temporaryDamage->SetActive(false);
    BattleEventBus::AddListener(OnInputingGainFocusCard, this,
                                [this](const std::string& fighter) { ShowEmptyCard(fighter, true); });
    BattleEventBus::AddListener(OnInputingLostFocusCard, this,
                                [this](const std::string& fighter) { ShowEmptyCard(fighter, false); });
    BattleEventBus::AddListener(OnPlayerPhaseChanged, this, [this](PlayerPhase phase) {
        // isAlly is read when the phase changes, not when the button is shown, so it has to be set
        // by then.
        canUndo = isAlly && phase == PlayerPhase::Inputing;
        isPulledUp = phase == PlayerPhase::Casting;
    });
    const auto showDamage = [this](const FighterTemporaryDamageInfo& info) {
        if (info.fighterId != vexoId) return;
        // A value of 0 hides the display.
        temporaryDamage->SetActive(info.val > 0);
        temporaryDamageText->SetText(std::to_string(info.val));
    };
    BattleEventBus::AddListener(OnSetCharacterTemporaryDamage, this, showDamage);
}

void CardPickingSlot::SetInfo(const std::string& fighterId, const std::string& customGenes, bool ally) {
    vexoId = fighterId;
    isAlly = ally;
    // The face is created once, and its layout follows the first `ally`. Later calls only refresh
    // its content.
    if (!battleAvatar) {
        battleAvatar = UIHelper::New<BattleAvatarController>(
            ally ? ViewNames::Avatars::FighterAlly : ViewNames::Avatars::FighterEnemy, root);
    }
    battleAvatar->SetInfo(fighterId, customGenes, ally);
}

void CardPickingSlot::SetOrder(int order) {
    battleAvatar->SetOrder(order);
}

void CardPickingSlot::AddCard(CommonCard& view) {
    view.GetObject()->SetParent(itemHolder, false);
    view.GetRectTransform()->SetAnchoredPosition({});
    // Keeps the placeholder behind the new card in sibling order, so it marks the place that the
    // next pick will take.
    emptyCard->SetAsLastSibling();
}

void CardPickingSlot::RequestUndo() {
    BattleEventBus::Dispatch(BattleEventId::OnUndoPickCardsRequest, vexoId);
}

void CardPickingSlot::ShowEmptyCard(const std::string& fighterId, bool isShown) {
    if (fighterId == vexoId) emptyCard->SetActive(isShown);
}

/// Moves `rect` one step towards `target`. The closer it is, the shorter the step.
static void MoveTowards(RectTransform& rect, Vec2 target) {
    constexpr float sharePerSecond = 10;
    constexpr float closeEnough = 0.5f;
    const Vec2 position = rect.GetAnchoredPosition();
    const Vec2 way = target - position;
    if (way.Length() == 0) return;
    // A frame of 0.02 s covers 0.2 of the way, so a card 36 units off moves 7.2. From 0.1 s on,
    // the cap makes it arrive instead of overshooting.
    const float share = std::min(sharePerSecond * Clock::Delta(), 1.f);
    // Steps that shrink with the distance would never quite arrive, so the last half unit is
    // skipped.
    rect.SetAnchoredPosition(way.Length() < closeEnough ? target : position + way * share);
}

/// Stacks the cards: the newest is in front, and only the upper edges of the others are visible. While cards
/// are being played, the stack moves up to uncover the fighters below.
void CardPickingSlot::OnFrame() {
    constexpr float pulledUpY = 92;
    constexpr float pulledUpSpacing = 9;
    bool hasPicks = false;
    // With an itemHeight of 36, three cards aim for 0, -36 and -72; pulled up, they aim for 92, 83
    // and 74.
    float y = isPulledUp ? pulledUpY : 0;
    for (const SceneObject* card : itemHolder->GetChildren()) {
        if (!card->IsActive()) continue;
        // The placeholder takes up a place but is no pick, so focusing a card doesn't offer an
        // undo.
        if (card != emptyCard.Get()) hasPicks = true;
        MoveTowards(*card->GetRectTransform(), {0, y});
        y -= isPulledUp ? pulledUpSpacing : itemHeight;
    }
    undoButton->SetActive(hasPicks && canUndo);
}
