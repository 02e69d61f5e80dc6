#include "battle/hud/ReconnectPopup.h"

#include "app/Runner.h"
#include "app/util/CommonExtensions.h"
#include "battle/net/BattleConnectorV2.h"
#include "engine/core/Clock.h"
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
    Runner::RunAction(5, {this, &ReconnectPopup::EnableQuit}, this);
    Reconnect();
}

void ReconnectPopup::EnableQuit() {
    CommonExtensions::SetInteractable(quitButton, true);
}

void ReconnectPopup::Reconnect() {
    lastAttempt = Clock::RealTime();
    BattleConnectorV2::Instance()->Reconnect();
}

void ReconnectPopup::OnFrame() {
    if (result) return;
    if (BattleConnectorV2::Instance()->IsAuthorized()) {
        End(true);
    } else if (Clock::RealTime() - lastAttempt >= 12) {
        Reconnect();
    }
}

void ReconnectPopup::End(bool isConnected) {
    result = isConnected;
    Hide();
}
