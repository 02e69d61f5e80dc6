/*
 * Calls EnsureMain, then polls the store every 0.1 seconds of unscaled time until it is
 * initialised, enables the launchers and disables itself.
 */
#include "ui/loading/BaseBoostrapScene.h"

#include "app/Main.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "store/GameServerAPI.h"

REFLECT(BaseBoostrapScene, Component) {}

void BaseBoostrapScene::OnFirstFrame() {
    EnsureMain();
    StartRoutine(RunBootstrap());
}

void BaseBoostrapScene::EnsureMain() {
    Main::TouchInstance();
}

Routine BaseBoostrapScene::RunBootstrap() {
    while (!GameServerAPI::Instance()->IsInitialized()) co_await UnscaledSeconds(0.1);
    // The launchers are requested only after the wait, so GetLaunchers can rely on an initialised
    // store.
    for (Component* launcher : GetLaunchers()) {
        if (launcher->IsEnabled())
            Log::Warning("[{}] must be deactive before boostrap", launcher->GetObject()->name);
        launcher->SetEnabled(true);
    }
    Main::Log("OnFinished {}", GetObject()->name);
    SetEnabled(false);
}
