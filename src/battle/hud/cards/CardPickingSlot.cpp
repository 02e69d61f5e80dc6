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
        canUndo = isAlly && phase == PlayerPhase::Inputing;
        isPulledUp = phase == PlayerPhase::Casting;
    });
    BattleEventBus::AddListener(OnSetCharacterTemporaryDamage, this,
                                [this](const FighterTemporaryDamageInfo& info) {
                                    if (info.fighterId != vexoId) return;
                                    temporaryDamage->SetActive(info.val > 0);
                                    temporaryDamageText->SetText(std::to_string(info.val));
                                });
}

void CardPickingSlot::SetInfo(const std::string& fighterId, const std::string& customGenes, bool ally) {
    vexoId = fighterId;
    isAlly = ally;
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
    emptyCard->SetAsLastSibling();
}

void CardPickingSlot::RequestUndo() {
    BattleEventBus::Dispatch(BattleEventId::OnUndoPickCardsRequest, vexoId);
}

void CardPickingSlot::ShowEmptyCard(const std::string& fighterId, bool isShown) {
    if (fighterId == vexoId) emptyCard->SetActive(isShown);
}

/// The newest lies on top, and of those before only the upper edge can be seen. While they are played, they
/// make room for what happens to the fighters below.
void CardPickingSlot::OnFrame() {
    constexpr float wayUp = 92;
    constexpr float edge = 9;
    const auto& cards = itemHolder->GetChildren();
    bool hasPicks = false;
    float y = isPulledUp ? wayUp : 0;
    for (const SceneObject* card : cards) {
        if (!card->IsActive()) continue;
        hasPicks |= card != emptyCard.Get();
        RectTransform& rect = *card->GetRectTransform();
        const Vec2 place = rect.GetAnchoredPosition();
        const Vec2 way = Vec2{0, y} - place;
        constexpr float waysPerSecond = 10;
        const bool isThere = way.Length() < 0.5f;
        if (way.Length() > 0)
            rect.SetAnchoredPosition(isThere ? Vec2{0, y}
                                             : place + way * std::min(waysPerSecond * Clock::Delta(), 1.f));
        y -= isPulledUp ? edge : itemHeight;
    }
    undoButton->SetActive(hasPicks && canUndo);
}
