/*
 * Times frames in which the board of a made-up bracket moves, for several numbers of players and
 * zoom steps. The bracket is built as JSON and shown in the hub's layout, and the content of its
 * scroll view is then moved directly, without any input. The window and renderer live in an inner
 * block, so they are gone before the resource folders are cleared.
 */
#include "FrameCost.h"
#include "app/Installation.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Json.h"
#include "engine/graphics/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "localization/LocalizationManager.h"
#include "models/modes/BracketData.h"
#include "modes/bracket/BracketView.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {

// `players` must be a power of two, since the number of matches is halved from round to round: 32
// players give 16, 8, 4, 2 and 1 matches, 31 in all.
std::shared_ptr<const BracketData> MakeBracket(int players) {
    std::vector<Json> included;
    for (int id = 1; id <= players; ++id)
        included.push_back(
            {{"type", "participant"},
             {"id", std::to_string(id)},
             {"attributes", Json{{"seed", id}, {"name", "Player " + std::to_string(id) + " 0x1"}}}});
    for (int round = 1, count = players / 2, order = 0; count > 0; ++round, count /= 2) {
        for (int i = 0; i < count; ++i) {
            // The first of each pair moves on. With 32 players, the second round has a `count` of
            // 8 and thus a factor of 2, so its match 1 is between participants 5 and 7.
            const auto side = [&](int place) {
                return Json{{"participant_id", (2 * i + place) * (players / count / 2) + 1},
                            {"scores", Json::List({1})}};
            };
            ++order;
            included.push_back(
                {{"type", "match"},
                 {"id", std::to_string(order)},
                 {"attributes", Json{{"round", round},
                                     {"suggested_play_order", order},
                                     {"points_by_participant", Json::List({side(0), side(1)})}}}});
        }
    }
    return BracketData::FromJson(Json{{"data", Json::Object()}, {"included", Json::List(included)}});
}

/// A frame while the player flicks across the board. It must cost the same, however many players there are.
void BracketFliesBy(benchmark::State& state) {
    Installation::Open();
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Renderer renderer(*window);
        SceneObject* canvas = SceneObject::CreateRect("Canvas");
        canvas->AddComponent<Canvas>();
        SceneObject* hub = Layout::Get("views/NewUI/BracketHub")->Create(canvas);
        hub->Find("window/panelNotEmpty")->SetActive(true);
        auto* view = hub->GetComponentInChildren<BracketView>();
        for (int i = 0; i < 10; ++i) FrameCost::Measure(renderer);
        view->Show(MakeBracket(static_cast<int>(state.range(0))), nullptr);
        for (std::int64_t i = 0; i < state.range(1); ++i) view->OnClickZoomOut();
        auto* scroll = view->GetComponent<ScrollView>();
        scroll->ends = ScrollView::Ends::None;
        // Read after zooming out, so that the movement starts where the smaller board lies.
        const Vec2 start = scroll->content->GetAnchoredPosition();
        float way = 0;
        const auto flick = [&] {
            way += 60;
            // Turns the growing distance into a way to and fro between 0 and 400: 420 leaves a
            // remainder of -380, which becomes 380.
            const float place = std::abs(std::remainder(way, 800.0f)); // the length of the smallest bracket
            return FrameCost::Measure(renderer, [&] {
                scroll->content->SetAnchoredPosition(start + Vec2{-place / 2, place});
            });
        };
        for (int i = 0; i < 100; ++i) flick(); // loads fonts and pictures
        FrameCost::Repeat(state, flick);
        Frame::Shutdown();
    }
    Resources::ClearFolders();
}
// Needs manual time, because FrameCost::Measure draws each frame twice and the second drawing
// mustn't count.
BENCHMARK(BracketFliesBy)
    ->Args({32, 0})
    ->Args({256, 0})
    ->Args({256, 2})
    ->Args({256, 4})
    ->ArgNames({"players", "smaller"})
    ->UseManualTime()
    ->Iterations(600)
    ->Unit(benchmark::kMicrosecond);

} // namespace
