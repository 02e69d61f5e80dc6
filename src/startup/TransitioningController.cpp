#include "startup/TransitioningController.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "config/SceneNames.h"
#include "content/DataHub.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Texture.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/CreatureStatusRegistry.h"
#include "store/GameServerAPI.h"

REFLECT(TransitioningController, Component) {}

/// Marks the creatures of the player's team as the only ones whose figures should stay in the cache.
static void KeepOnlyTeamFigures() {
    using namespace CreatureStatusRegistry;
    ReplaceStatus(CreatureStatus::Locked, CreatureStatus::Normal);
    ReplaceStatus(CreatureStatus::SecondChance, CreatureStatus::Normal);
    SetStatuses(LocalPlayerProfile::Instance()->activeTeamData.members, CreatureStatus::Locked);
    ClearStatuses();
}

void PrepareBattleJob::Execute() {
    GameServerAPI::ClearTransparentActions();
    KeepOnlyTeamFigures();
    DataHub::CleanSecondary();
    if (auto* cards = Locator<CardRegistry>::Instance()) cards->ClearBattleCards();
}

void TransitioningController::OnFirstFrame() {
    Main::Log("ClearResource");
    std::make_shared<PrepareBattleJob>()->Start();
    StartRoutine(LoadHome());
}

/// Opens the home scene only when its pictures are loaded, so that players never see it incomplete.
Routine TransitioningController::LoadHome() {
    constexpr float loadedProgress = 0.9f;
    const auto home = Main::PreloadScene(SceneNames::Home);
    while (home && (home->GetProgress() < loadedProgress || Texture::IsReading())) co_await NextFrame();
    if (home) home->allowActivation = true;
}
