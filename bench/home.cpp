#include "../tests/Allocations.h"
#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Drawable.h"
#include "engine/ui/Canvas.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesEncoder.h"
#include "models/creatures/TeamData.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GenesStateReducer.h"
#include "store/slices/TeamsStateReducer.h"
#include "ui/framework/UIManager.h"

#include <benchmark/benchmark.h>

namespace {

template <class Reducer>
void Store(const auto& data) {
    GameServerAPI::DispatchNoWait(StoreActions::RestoreData(Reducer::Name(), JsonRecord::ToText(data)));
}

/// The player's team, all of it known.
void BringTeam() {
    GenesData genes;
    const auto team = std::make_shared<TeamData>();
    team->id = "mine";
    for (int id = 1; id <= 3; ++id) {
        VexoBodyStructure body;
        for (VexoPartStructure& part : body.parts) part.groups[0] = {static_cast<CharacterClass>(id), 2};
        genes.vexos[id] = GenesEncoder::Write(body);
        team->fighters.push_back({.fighterId = std::to_string(id)});
    }
    TeamsData teams;
    teams.entries[team->id] = team;
    Store<GenesStateReducer>(genes);
    Store<TeamsStateReducer>(teams);
    LocalPlayerProfile::Instance()->SetDefaultTeam(team->id);
}

/// A frame of the home at rest: the team moves and the clouds drift, with the buttons before them or without.
/// What the buttons add is to be nearly nothing.
void HomeAtRest(benchmark::State& state) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    Mixer::Init();
    Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
    {
        const auto window = Window::Open({"benchmark", 1920, 1080, true});
        if (!window) return state.SkipWithError("There is nothing to draw on");
        Renderer renderer(*window);
        BringTeam();
        SceneObject* land = SceneObject::CreateRect("land");
        land->AddComponent<Canvas>();
        Layout::Get("views/Home/Backdrop")->Create(land);
        const BaseUIView* home = UIManager::Instance()->Show(ViewNames::HomeCentre, {.faderAlpha = 0});
        for (SceneObject* part : home->GetObject()->GetChildren()) {
            if (!state.range(0) && part->name != "figures") part->SetActive(false);
        }
        const auto run = [&] {
            Frame::Run(1.0 / 60);
            renderer.Begin(Camera());
            for (Drawable* drawable : DrawList::Get()) drawable->Draw(renderer);
            renderer.End();
        };
        for (int i = 0; i < 120; ++i) run(); // until all have come
        const std::size_t before = allocations;
        for (auto _ : state) run();
        state.counters["allocations"] =
            benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
        Frame::Shutdown();
    }
    Locator<GenesFetcher>::Set(nullptr);
    Resources::ClearFolders();
}
// Few frames: without a graphics card they are drawn behind, and pile up.
BENCHMARK(HomeAtRest)->Arg(0)->Arg(1)->ArgName("buttons")->Iterations(300)->Unit(benchmark::kMicrosecond);

} // namespace
