#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"
#include "ui/loading/BaseBoostrapScene.h"

struct ServerTimeSignal;

/// Sends the player back to the splash scene if the login expires or the servers close for maintenance. Also
/// passes the server's time on to Main.
class HomeSession : public Component, public IBootstrapLauncher {
public:
    static void GoToSplash();
    /// Signs the player out, and then opens the splash scene.
    static void LogOut();
    /// Asks the player for confirmation, and then quits the game.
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
