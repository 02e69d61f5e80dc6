/*
 * Watches the connection each frame and shows or hides a toast when its state changes. A loss has
 * to use up a delay before it is reported, while a return is reported at once. Separately, a
 * message from the battle server that the connection was terminated leads to a question with two
 * ways out, signing in again or quitting. Asking it ends this helper's life.
 */
#include "startup/NetworkStatusHelper.h"

#include "app/Main.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/net/BattleMessages.h"
#include "config/AppFlags.h"
#include "config/SceneNames.h"
#include "config/Services.h"
#include "config/TextKeys.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/net/Address.h"
#include "engine/platform/Connectivity.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "ui/framework/UIManager.h"

REFLECT(NetworkStatusHelper, Component) {}

void NetworkStatusHelper::InitManager() {
    // Bound here because the battle server's message arrives as a signal, independently of the
    // polling in OnFrame.
    SignalHub::Bind<BattleResponseSignal>(this, &NetworkStatusHelper::OnBattleResponse);
    // The toast is destroyed with its scene, so it has to be shown again in the next one.
    Scenes::onLoaded.Add(this, [this] { lastNetworkStatus = false; });
}

void NetworkStatusHelper::OnFirstFrame() {
    const auto server = Address::Parse(Services::GetServer());
    // An address that can't be parsed counts as remote. Only a loopback server makes the device's
    // own connectivity irrelevant.
    needsNetwork = !server || !server->IsLoopback();
}

void NetworkStatusHelper::OnFrame() {
    // LowNetworkDetected counts even with a loopback server, as needsNetwork restricts only the
    // connectivity test.
    const bool isLost = AppFlags::LowNetworkDetected ||
                        (needsNetwork && Connectivity::Current() == Connectivity::Network::None);
    if (isLost == lastNetworkStatus) return;
    // Unscaled time, so the countdown doesn't depend on the game's time scale. Starting from 3,
    // frames of 0.5 seconds bring the delay to 0 on the sixth, and the toast appears.
    if (isLost) delay -= Clock::UnscaledDelta();
    if (!isLost || delay <= 0) ChangeStatus(isLost);
}

void NetworkStatusHelper::ChangeStatus(bool isLost) {
    lastNetworkStatus = isLost;
    // Refilled on both changes. After a new scene has reset lastNetworkStatus, a loss that still
    // lasts therefore waits the full delay again before the toast returns.
    delay = delayTime;
    // Counts both the loss and the return of the network.
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:network-low-connection"));
    if (isLost) {
        UIManager::Instance()->Show(ViewNames::NoConnectionToast,
                                    {.layerType = LayerType::Toast, .faderAlpha = 0});
    } else {
        UIManager::Instance()->Hide(ViewNames::NoConnectionToast, LayerType::Toast);
    }
}

void NetworkStatusHelper::OnBattleResponse(const BattleResponseSignal& signal) {
    if (signal.response->Is(BattleServerMessageType::connection_terminated)) OnDuplicateConnection();
}

void NetworkStatusHelper::OnDuplicateConnection() {
    GameServerAPI::ClearTransparentActions();
    // Set before the question is shown, so that other code can tell this state while the player
    // decides.
    AppFlags::DuplicateConnection = true;
    // Captures nothing on purpose: this helper is destroyed below, before the player answers, so
    // the answer must not use its members.
    const auto onAnswer = [](bool isRelogin) {
        if (isRelogin) {
            Main::LoadScene(SceneNames::Splash);
        } else {
            Frame::Quit();
        }
    };
    UIManager::Instance()->ShowConfirmPopup("", LocText::Get(TextKeys::Message::DuplicateLogin), onAnswer,
                                            {.confirmText = LocText::Get(TextKeys::Relogin),
                                             .cancelText = LocText::Get(TextKeys::Exit, "Exit"),
                                             .closesOnBack = false});
    GetObject()->Destroy(); // so that this question appears only once; the next login creates a new helper
}
