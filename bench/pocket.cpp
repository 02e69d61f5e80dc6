#include "FrameCost.h"
#include "app/Installation.h"
#include "config/EnvironmentConfig.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Json.h"
#include "engine/graphics/Window.h"
#include "engine/platform/Files.h"
#include "engine/script/ScriptHost.h"
#include "engine/ui/Canvas.h"
#include "home/pocket/PocketPage.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"

#include <benchmark/benchmark.h>

namespace {

/// Replaces the client's functions that return data. Those that build the page are the real ones.
constexpr const char* answers = R"(
    function orvoGetIdentity() end
    function orvoGetCardName(card) return card end
    function orvoGetDuviMetaCount() return 0 end
    function orvoGetListingVexoCount() return 28 end
    function orvoGetListingVexo(i) return {vexoId = 400 + i, ethPrice = 0.01, usdPrice = 34} end
)";

/// Compares building the practice server's page with 28 offers, from running its program to the end of its
/// first frame, with copying the finished page. Building should take at most twice as long.
void BuildPage(benchmark::State& state) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    Mixer::Init();
    EnvironmentConfig::VexoAvatarPrefix = "http://{host}/content/vexos/{0}/vexo/vexo-half-baseline.png";
    const auto program =
        Files::Read(PROJECT_FOLDER "/tools/practice-server/data/content/custom-layouts/duvi-morning.lua");
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window || !program) return state.SkipWithError("Can't open a window or read the program");
        SceneObject* room = SceneObject::CreateRect("room");
        room->AddComponent<Canvas>();
        PocketPage page;
        page.SetContainer(room);
        ScriptHost host;
        host.Offer(&page, "orvo");
        const auto build = [&] {
            host.Load(answers + *program + "\nshowExpand() showListingVexo()");
            if (host.Run() != ScriptHost::State::Done) state.SkipWithError(host.Error().c_str());
            Frame::Run(1.0 / 60);
        };
        build(); // loads pictures and layouts, which are only read once
        const auto copy = [&] {
            room->GetChildren().front()->Copy(room);
            Frame::Run(1.0 / 60);
        };
        copy();
        double building = 0, copying = 0;
        for (auto _ : state) {
            // Both are measured after a page of the same kind was destroyed, so that memory and caches are in
            // the same state.
            room->GetChildren().back()->DestroyNow();
            Frame::Run(1.0 / 60);
            copying += MeasureCpuTime(copy);
            page.Clear();
            Frame::Run(1.0 / 60);
            const double time = MeasureCpuTime(build);
            state.SetIterationTime(time);
            building += time;
            room->GetChildren().back()->SetSiblingIndex(0);
        }
        state.counters["times a copy"] = building / copying;
        page.Clear();
        Frame::Shutdown();
    }
    EnvironmentConfig::VexoAvatarPrefix.clear();
    Resources::ClearFolders();
}
BENCHMARK(BuildPage)->UseManualTime()->Iterations(30)->Unit(benchmark::kMillisecond);

} // namespace
