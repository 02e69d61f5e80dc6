/*
 * Measures a frame of the home screen twice, once with its demo content and once with everything
 * but the "figures" child switched off. A team of three fighters goes into the store before the
 * view is shown, so that the view finds it there. After 120 frames of warming up, the loop reports
 * the whole frame as the benchmark's time, and the frame's own share and its allocations as
 * averages. The window and renderer live in an inner block, so they are gone before the shared
 * state is cleared.
 */
#include "FrameCost.h"
#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/Window.h"
#include "engine/ui/Canvas.h"
#include "home/demo/FullHome.h"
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

// Reducer only supplies the name that picks the slice. As the data can be of any type, the
// compiler doesn't notice when the two don't belong together.
template <class Reducer>
void Store(const auto& data) {
    GameServerAPI::DispatchNoWait(StoreActions::RestoreData(Reducer::Name(), JsonRecord::ToText(data)));
}

/// Stores the player's team with all of its genes.
void StoreTeam() {
    GenesData genes;
    const auto team = std::make_shared<TeamData>();
    team->id = "mine";
    // The number serves as key, class and fighter at once. For 2, all parts get the class with
    // value 2, the genes are stored under 2, and the fighter refers to them as "2".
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
    // Must name an entry that was just stored, hence the same id as the key in `teams`.
    LocalPlayerProfile::Instance()->SetDefaultTeam(team->id);
}

/// A frame of the home screen without any input, while the team moves and the clouds drift: with a button in
/// every place, or without any. The buttons should add next to nothing.
void HomeAtRest(benchmark::State& state) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    Mixer::Init();
    Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        StoreTeam();
        SceneObject* land = SceneObject::CreateRect("land");
        land->AddComponent<Canvas>();
        Layout::Get("views/Home/Backdrop")->Create(land);
        const BaseUIView* home = UIManager::Instance()->Show(ViewNames::HomeCentre, {.faderAlpha = 0});
        if (state.range(0)) FullHome::Fill(*home->GetObject());
        for (SceneObject* part : home->GetObject()->GetChildren()) {
            // Without buttons, only the direct child "figures" stays active. The others still
            // exist but are switched off.
            if (!state.range(0) && part->name != "figures") part->SetActive(false);
        }
        for (int i = 0; i < 120; ++i) FrameCost::Measure(renderer); // until everything is loaded
        FrameCost sum;
        for (auto _ : state) {
            const FrameCost frame = FrameCost::Measure(renderer);
            // Replaces the benchmark's own clock because of UseManualTime below.
            state.SetIterationTime(frame.whole);
            sum.own += frame.own;
            sum.allocations += frame.allocations;
        }
        // Seconds become microseconds, then kAvgIterations divides by the frames: 0.03 s over 300
        // frames gives 100.
        state.counters["own us"] = benchmark::Counter(sum.own * 1e6, benchmark::Counter::kAvgIterations);
        state.counters["allocations"] =
            benchmark::Counter(static_cast<double>(sum.allocations), benchmark::Counter::kAvgIterations);
        Frame::Shutdown();
    }
    Locator<GenesFetcher>::Set(nullptr);
    Resources::ClearFolders();
}
BENCHMARK(HomeAtRest)
    ->Arg(0)
    ->Arg(1)
    ->ArgName("buttons")
    ->UseManualTime()
    ->Iterations(300)
    ->Unit(benchmark::kMicrosecond);

} // namespace
