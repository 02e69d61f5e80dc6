#include "startup/TransitioningController.h"

#include "app/Main.h"
#include "config/SceneNames.h"
#include "content/DataHub.h"
#include "engine/core/Reflect.h"
#include "store/GameServerAPI.h"

REFLECT(TransitioningController, Component) {}

void PrepareBattleJob::Execute() {
    GameServerAPI::ClearTransparentActions();
    DataHub::CleanSecondary();
}

void TransitioningController::OnFirstFrame() {
    Main::Log("ClearResource");
    std::make_shared<PrepareBattleJob>()->Start();
    Main::LoadScene(SceneNames::Home);
}
