/*
 * Stores the answer in `Result` before the base class handles the button, so that it's set when
 * the popup closes.
 */
#include "home/ResumeBattlePopup.h"

#include "engine/core/Reflect.h"

REFLECT(ResumeBattlePopup, SystemConfirmPopup) {}

void ResumeBattlePopup::OnOKButtonClicked() {
    Result = true;
    SystemConfirmPopup::OnOKButtonClicked();
}

void ResumeBattlePopup::OnCancelButtonClicked() {
    Result = false;
    SystemConfirmPopup::OnCancelButtonClicked();
}
