#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"
#include "ui/loading/BaseBoostrapScene.h"

struct ServerTimeSignal;

/// Whether the player may stay at home: an expired login and closed servers lead back to the splash scene. It
/// also keeps the time that all trust.
class HomeSession : public Component, public IBootstrapLauncher {
public:
    static void GoToSplash();
    /// The same, as somebody who isn't signed in any more.
    static void LogOut();
    /// Ends the game, if the player is sure.
    static void AskToExit();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void ForgetPlayer();
    void OnUnauthorizedErrorSignal();
    void OnServerTimeSignal(const ServerTimeSignal& signal);
    void CheckMaintenance();
    void OnGameVersionFetched(const ActionPtr& action);

    bool isExpired = false;
};
