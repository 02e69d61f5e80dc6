/*
 * Times frames in which the guild's list of Vexos scrolls, with a small and a large vault. The
 * vault is made up from encoded genes and handed to the view directly, without a server. Both
 * sizes scroll over the same stretch at the top of the list, so a difference in time comes from
 * the number of entries and not from the way.
 */
#include "FrameCost.h"
#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Window.h"
#include "engine/ui/Canvas.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "models/creatures/GenesEncoder.h"
#include "social/guild/vexos/GuildVexosView.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/lists/DynamicScroller.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {

std::vector<GuildVexo> MakeVault(int count) {
    std::vector<GuildVexo> vault;
    for (int id = 1; id <= count; ++id) {
        VexoBodyStructure body;
        // The class and the parts vary with `id`, which gives 36 different bodies before they
        // repeat: 7 and 43 both have class 1 and parts that start with class 1. A vault of 1000
        // thus has hardly more kinds of bodies than one of 30.
        body.characterClass = static_cast<CharacterClass>(id % 6);
        for (std::size_t part = 0; part < body.parts.size(); ++part)
            body.parts[part].groups[0] = {static_cast<CharacterClass>((id / 6 + part) % 6), 2};
        vault.push_back({.fighterID = id,
                         .status = static_cast<GuildVexoStatus>(id % 5),
                         .updatedAt = Date::Now(),
                         .validUntil = Date::Now().NextDay(),
                         .vexo = VexoData::FromGenes(GenesEncoder::Write(body), id)});
    }
    return vault;
}

/// A frame while the player flicks to and fro through the vault. It must cost the same, however many Vexos
/// are in it.
void VaultFliesBy(benchmark::State& state) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    Mixer::Init();
    // Set before the layout is created, so that the fetcher is there for whatever looks it up.
    Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        SceneObject* canvas = SceneObject::CreateRect("Canvas");
        canvas->AddComponent<Canvas>();
        SceneObject* view = Layout::Get("views/NewUI/GuildDelegation")->Create(canvas);
        auto* list = view->GetComponentInChildren<GuildVexosView>();
        for (int i = 0; i < 10; ++i) FrameCost::Measure(renderer);
        list->Setup(MakeVault(static_cast<int>(state.range(0))));
        auto* scroller = list->GetComponentInChildren<DynamicScroller>();
        float way = 0;
        const auto flick = [&] {
            constexpr float length = 1100; // the length of thirty Vexos
            way += 60;
            // Goes from 0 to 1100 and back: a way of 1140 leaves a remainder of -1060, which
            // becomes 1060.
            const float place = std::abs(std::remainder(way, 2 * length));
            return FrameCost::Measure(renderer, [&] { scroller->SetPosition(place); });
        };
        // These 6000 units are more than two full trips of 2200, so the whole stretch has been
        // seen before measuring.
        for (int i = 0; i < 100; ++i) flick(); // loads fonts and pictures
        FrameCost::Repeat(state, flick);
        Frame::Shutdown();
    }
    // The locator would otherwise hold the fetcher beyond this benchmark. It is released only
    // after the shutdown, when the view no longer runs.
    Locator<GenesFetcher>::Set(nullptr);
    Resources::ClearFolders();
}
BENCHMARK(VaultFliesBy)
    ->Arg(30)
    ->Arg(1000)
    ->ArgName("vexos")
    ->UseManualTime()
    ->Iterations(600)
    ->Unit(benchmark::kMicrosecond);

} // namespace
