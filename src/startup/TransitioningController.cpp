#include "startup/TransitioningController.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "config/SceneNames.h"
#include "content/DataHub.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Reflect.h"
#include "store/GameServerAPI.h"

REFLECT(TransitioningController, Component) {}

void PrepareBattleJob::Execute() {
    GameServerAPI::ClearTransparentActions();
    DataHub::CleanSecondary();
    if (auto* cards = Locator<CardRegistry>::Instance()) cards->ClearBattleCards();
}

void TransitioningController::OnFirstFrame() {
    Main::Log("ClearResource");
    std::make_shared<PrepareBattleJob>()->Start();
    Main::LoadScene(SceneNames::Home);
}
