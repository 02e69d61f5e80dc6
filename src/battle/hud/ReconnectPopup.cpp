/*
 * Asks the connector to reconnect, then polls it each frame and asks again every 12 seconds until
 * it is authorized or the player quits. Both outcomes go through Finish, which stores the result
 * before hiding the popup.
 */
#include "battle/hud/ReconnectPopup.h"

#include "app/util/CommonExtensions.h"
#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"

REFLECT(ReconnectPopup, BaseUIView) {
    FIELDS(quitButton);
    METHODS(OnQuitBattle);
}

void ReconnectPopup::OnBeforeShow(const Any&) {
    result.reset();
}

void ReconnectPopup::OnShown() {
    CommonExtensions::SetInteractable(quitButton, false);
    constexpr double secondsToEnableQuit = 5;
    // A call left from an earlier showing would enable the button too soon: if the popup reopens 3
    // seconds after it was first shown, the old call would come after 2 seconds instead of 5.
    Later::Cancel(enableQuitCall);
    // A routine would end if the popup were frozen meanwhile, and the button would stay disabled.
    enableQuitCall = Later::Call(secondsToEnableQuit, {this, &ReconnectPopup::EnableQuit});
    Reconnect();
}

void ReconnectPopup::EnableQuit() {
    CommonExtensions::SetInteractable(quitButton, true);
}

void ReconnectPopup::Reconnect() {
    lastAttemptTime = Clock::RealTime();
    BattleConnectorV2::Instance()->Reconnect();
}

void ReconnectPopup::OnFrame() {
    // Without this, a connection that returns while the popup closes would turn the player's false
    // into true.
    if (result) return; // already closing
    constexpr double secondsBetweenAttempts = 12;
    if (BattleConnectorV2::Instance()->IsAuthorized()) {
        Finish(true);
    } else if (Clock::RealTime() - lastAttemptTime >= secondsBetweenAttempts) {
        Reconnect();
    }
}

void ReconnectPopup::Finish(bool isConnected) {
    result = isConnected;
    Hide();
}
