/*
 * Opens a confirmation popup when the button is pressed and logs out through HomeSession only if
 * the popup answers true. An answer of false leaves everything as it was.
 */
#include "home/settings/LogoutButton.h"

#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "home/HomeSession.h"
#include "localization/LocText.h"
#include "ui/framework/UIManager.h"

REFLECT(LogoutButton, Component) {
    METHODS(LogOut);
}

void LogoutButton::LogOut() {
    const auto leave = [](bool isSure) {
        if (isSure) HomeSession::LogOut();
    };
    UIManager::Instance()->ShowConfirmPopup("", LocText::Get(TextKeys::Message::ConfirmLogout), leave,
                                            {.confirmText = LocText::Get(TextKeys::Logout)});
}
