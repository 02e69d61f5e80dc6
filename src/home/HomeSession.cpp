#include "home/HomeSession.h"

#include "app/Main.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonUtil.h"
#include "battle/net/BattleConnectorV2.h"
#include "config/EnvironmentConfig.h"
#include "config/SceneNames.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "store/GameServerAPI.h"
#include "store/ServerEvents.h"
#include "store/actions/AccountActions.h"
#include "store/actions/StoreActions.h"
#include "store/config/MaintenanceWindow.h"
#include "store/config/RemoteConfigState.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/MorvaleBestScoreStateReducer.h"
#include "store/slices/TrackingStateReducer.h"
#include "ui/framework/UIManager.h"

#include <cstdlib>

REFLECT(HomeSession, Component) {}

void HomeSession::GoToSplash() {
    // Close this player's connections, since another player may sign in next. Besides, matchmaking mustn't
    // find an opponent for a player who has left.
    ServerEvents::Instance()->stream.Close();
    BattleConnectorV2::Instance()->Disconnect();
    Main::LoadScene(SceneNames::Splash);
}

/// Deletes the player's login and personal data from this device, so that the next player can't use
/// or see them.
void HomeSession::ForgetPlayer() {
    GameServerAPI::ClearTransparentActions();
    LocalPlayerProfile::Instance()->SetMyAddress("");
    for (const std::string& slice :
         {TrackingStateReducer::Name(), LoginStateReducer::Name(), MorvaleBestScoreStateReducer::Name()}) {
        GameServerAPI::DispatchNoWait(StoreActions::RemoveData(slice));
    }
}

void HomeSession::LogOut() {
    ForgetPlayer();
    GoToSplash();
}

void HomeSession::AskToExit() {
    const auto leave = [](bool isSure) {
        if (isSure) CommonUtil::QuitApp();
    };
    const std::string exit = LocText::Get(TextKeys::Exit);
    UIManager::Instance()->ShowConfirmPopup(exit, LocText::Get(TextKeys::Message::ConfirmExitApp), leave,
                                            {.confirmText = exit, .stackPopup = false});
}

void HomeSession::OnEnabled() {
    SignalHub::Bind<UnauthorizedErrorSignal>(this, &HomeSession::OnUnauthorizedErrorSignal);
    SignalHub::Bind<ServerTimeSignal>(this, &HomeSession::OnServerTimeSignal);
}

void HomeSession::OnDisabled() {
    SignalHub::UnBind<UnauthorizedErrorSignal>(this, &HomeSession::OnUnauthorizedErrorSignal);
    SignalHub::UnBind<ServerTimeSignal>(this, &HomeSession::OnServerTimeSignal);
}

void HomeSession::OnUnauthorizedErrorSignal() {
    if (isExpired) return; // several requests may be refused at once
    isExpired = true;
    ForgetPlayer();
    UIManager::Instance()->ShowMessagePopup("", LocText::Get(TextKeys::Message::MessageUnauthorized),
                                            &HomeSession::GoToSplash,
                                            {.confirmText = LocText::Get(TextKeys::Exit)});
}

void HomeSession::OnServerTimeSignal(const ServerTimeSignal& signal) {
    if (signal.serverUnixTimeS <= 0) return; // the server didn't send a time
    Main::RecordServerTime(signal.serverUnixTimeS);
    CheckMaintenance();
}

void HomeSession::CheckMaintenance() {
    constexpr std::int64_t pauseSeconds = 120;
    const std::int64_t now = Main::TrustedServerUnixTimeS();
    std::int64_t& lastCheck = LocalPlayerProfile::Instance()->lastCheckRemoteConfigS;
    // `lastCheck` may be in the future, if it was set by a device clock that was ahead.
    if (std::abs(now - lastCheck) <= pauseSeconds) return;
    lastCheck = now;
    GameServerAPI::Dispatch(StoreActions::GetGameVersion(),
                            ActionCallback(this, &HomeSession::OnGameVersionFetched));
}

void HomeSession::OnGameVersionFetched(const ActionPtr& action) {
    if (action->error) {
        LocalPlayerProfile::Instance()->lastCheckRemoteConfigS = 0; // check again at the next server time
        return;
    }
    const std::string& profile = GameServerAPI::Store()->GetRemoteConfigState()->ProfileName();
    const auto window =
        MaintenanceWindow::Parse(*action->response, profile.empty() ? EnvironmentConfig::Profile : profile);
    // The splash scene uses the same clock. With another one, the two scenes could keep opening each other.
    const Date now = action->answeredAt.IsSet() ? action->answeredAt : Date::Now();
    if (window && window->Includes(now.Seconds())) GoToSplash();
}
