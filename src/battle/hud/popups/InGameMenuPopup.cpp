/*
 * Asks for confirmation before it reports a surrender to the rest of the battle. OnBeforeShow
 * locks or unlocks the button, a click opens the question, and only a yes dispatches the event and
 * closes the menu. The open question is remembered, so that OnHided can take it down with the
 * menu.
 */
#include "battle/hud/popups/InGameMenuPopup.h"

#include "app/constants/GameConstants.h"
#include "battle/flow/BattleEventBus.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"
#include "ui/framework/UIManager.h"

REFLECT(InGameMenuPopup, BaseUIView) {
    FIELDS(surrenderButton, lockedSurrenderLayer);
    METHODS(OnClickSurrender);
}

void InGameMenuPopup::OnBeforeShow(const bool& isAllowed) {
    surrenderButton->SetInteractable(isAllowed);
    lockedSurrenderLayer->SetActive(!isAllowed);
    Inside<LocalizedText>(*lockedSurrenderLayer).SetTokens({GameConstants::PvpSurrenderRound});
}

void InGameMenuPopup::OnClickSurrender() {
    surrenderQuestion = UIManager::Instance()->ShowConfirmPopup(
        "", LocText::Get("locid.battle.confirm.surrender"), {this, &InGameMenuPopup::OnSurrenderConfirmed},
        {.confirmText = LocText::Get("locid.battle.surrender")});
}

void InGameMenuPopup::OnHided() {
    // This is null once the question is answered, so a confirmed surrender hides only the menu.
    const Ref<BaseUIView> open = std::exchange(surrenderQuestion, nullptr);
    if (open && open->IsActive()) open->Hide();
}

void InGameMenuPopup::OnSurrenderConfirmed(bool isSure) {
    surrenderQuestion = nullptr; // other questions may reuse the same popup
    if (!isSure) return;
    BattleEventBus::Dispatch(BattleEventId::OnSurrenderBattle);
    Hide();
}
