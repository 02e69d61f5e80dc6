/*
 * Times drawn frames with six animated fighters, either at rest or in the middle of an attack.
 * Since an attack is soon over, the frames are measured in stretches of 15. Before each stretch
 * the clock is paused, the last attack runs out, and a new one is started and advanced to the same
 * moment. All frames have a fixed length, so a number of frames stands for the same point of the
 * attack in every stretch.
 */
#include "app/Installation.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/effects/InitVFX.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/SkeletonRenderer.h"

#include <benchmark/benchmark.h>

// The cost of a frame in a battle: with six fighters that only breathe, and while one of them hits another
// three times. Only the ratio of the times is meaningful.

namespace {

constexpr double FrameTime = 1.0 / 60;

FighterEffect* AddFighter(Vec2 place, const char* skin) {
    SceneObject* fighter = SceneObject::Create("fighter");
    fighter->GetTransform()->SetLocalPosition(place);
    // Mirrors the fighters on the left side. The figure is a child, so it is mirrored too.
    fighter->GetTransform()->SetLocalScale({place.x < 0 ? -1.f : 1.f, 1});
    auto* figure = SceneObject::Create("figure", fighter)->AddComponent<SkeletonRenderer>();
    figure->asset = SkeletonAsset::Load("skeletons/creature");
    figure->skin = skin;
    figure->animation = "action/idle/normal";
    figure->SetSortingLayer("Object");
    // The asset, skin and animation have to be set before this call.
    figure->Initialize();
    return fighter->AddComponent<FighterEffect>();
}

void BattleFrame(benchmark::State& state, const char* skill) {
    Installation::Open();
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        auto* eye = SceneObject::Create("Camera")->AddComponent<SceneCamera>();
        // At 16:9 this makes half the width 10, so the fighters between -5 and 5 are well in view.
        eye->halfHeight = 5.625f;
        const char* skins[] = {"beast", "plant", "aquatic", "bird", "bug", "reptile"};
        std::vector<FighterEffect*> fighters;
        for (int i = 0; i < 6; ++i)
            fighters.push_back(
                AddFighter({static_cast<float>(i * 2 - 5), static_cast<float>(i % 3)}, skins[i]));
        InitVFX(*eye);

        const auto run = [&] {
            Frame::Run(FrameTime);
            renderer.Begin(eye->ToCamera());
            for (Drawable* drawable : DrawList::Get()) drawable->Draw(renderer);
            renderer.End();
            window->Present();
        };
        const auto strike = [&] {
            // An empty skill starts no attack, but the frames below still run.
            if (*skill)
                fighters[5]->PlaySkill(
                    {.id = skill, .targets = {fighters[0]}, .hits = std::vector<FighterEffect::Hit>(3)});
            // The second hit has just landed, and the third is on its way.
            for (int i = 0; i < (std::string_view(skill).ends_with("projectile") ? 53 : 35); ++i) run();
        };
        // Starts at 0, so that the first iteration already prepares an attack.
        int left = 0;
        renderer.TakeStatistics();
        for (auto _ : state) {
            if (left == 0) {
                state.PauseTiming();
                // Lets 2.5 seconds pass without drawing, which isn't needed here and would only
                // take longer.
                for (int i = 0; i < 150; ++i) Frame::Run(FrameTime); // until the last attack is over
                strike();
                renderer.TakeStatistics();
                left = 15;
                state.ResumeTiming();
            }
            --left;
            run();
        }
        // Covers the last stretch only, since the statistics are taken anew before each one. After
        // 40 iterations `left` is 5, so the calls are divided by the 10 frames of the third
        // stretch. After any iteration `left` is at most 14, so the divisor isn't 0.
        state.counters["draw calls"] = renderer.TakeStatistics().calls / (15.0 - left);
        Frame::Shutdown();
    }
    Resources::ClearFolders();
}
BENCHMARK_CAPTURE(BattleFrame, Resting, "")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BattleFrame, ThreeBites, "beast_bite")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(BattleFrame, ThreeSwarms, "bird_projectile")->Unit(benchmark::kMicrosecond);

} // namespace
