/*
 * Times frames in two situations: while a list of a thousand cells scrolls, and while a page of
 * widgets stands still. The first benchmark stores generated genes, builds its list by hand and
 * reports the times that FrameCost measured. The second starts a finished scene and leaves the
 * timing to the benchmark library, as it is mainly interested in counts of allocations and drawing
 * requests. Both draw to a window off screen, and both shut the frame down before they clear the
 * resource folders that they opened.
 */
#include "../tests/Allocations.h"
#include "FrameCost.h"
#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/graphics/Window.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "mixer/Mixer.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesEncoder.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GenesStateReducer.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/lists/DynamicScroller.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int Count = 1000;
// Used both for the size that the scroller is told and for the end of the scroll range in
// CreaturesFlyBy, which have to agree.
constexpr float Length = 236;

/// A thousand creatures, each as an avatar or only as a picture.
class Roster : public Component, public IDynamicScrollerDelegate {
public:
    int GetCellCount(DynamicScroller&) override { return Count; }
    float GetCellSize(DynamicScroller&, int) override { return Length; }
    DynamicScrollerCellView* GetCellView(DynamicScroller& scroller, int index) override {
        // CreaturesFlyBy sets exactly one of the two patterns, and that choice decides what each
        // cell looks like.
        if (!avatar) return scroller.GetCellView(picture, index);
        auto* cell = scroller.GetCellView(avatar, index);
        // Cells count from 0 but ids from 1, as in StoreGenes: cell 0 shows creature "1" and cell
        // 999 creature "1000".
        cell->SetInfo(std::to_string(index + 1));
        return cell;
    }

    CommonVexoAvatar* avatar = nullptr;
    DynamicScrollerCellView* picture = nullptr;
};

} // namespace

REFLECT(Roster, Component) {}

namespace {

/// Stores the genes of all creatures, which are all different.
void StoreGenes() {
    GenesData data;
    for (int id = 1; id <= Count; ++id) {
        VexoBodyStructure body;
        // For example, id 8 gets body class 8 % 6 = 2. As 8 / 6 is 1, its part 0 gets class 1 and
        // its part 1 class 2, and after class 5 the parts go on with 0.
        body.characterClass = static_cast<CharacterClass>(id % 6);
        for (std::size_t part = 0; part < body.parts.size(); ++part)
            body.parts[part].groups[0] = {static_cast<CharacterClass>((id / 6 + part) % 6), 2};
        data.vexos[id] = GenesEncoder::Write(body);
    }
    GameServerAPI::DispatchNoWait(
        StoreActions::RestoreData(GenesStateReducer::Name(), JsonRecord::ToText(data)));
}

/// The cost of a frame while the player flicks through a list with four creatures per line, and the cost of
/// the longest frame.
void CreaturesFlyBy(benchmark::State& state) {
    Installation::Open();
    Mixer::Init();
    Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
    StoreGenes();
    const auto window =
        Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
    if (!window) return state.SkipWithError("Can't open a window");
    {
        // The inner block ends the renderer's life while the window it draws to still exists, and
        // before the folders are cleared.
        Renderer renderer(*window);
        SceneObject* canvas = SceneObject::CreateRect("Canvas");
        canvas->AddComponent<Canvas>();
        SceneObject* view = SceneObject::CreateRect("window", canvas);
        view->GetRectTransform()->SetSize({1000, 1000});
        auto* roster = view->AddComponent<Roster>();
        SceneObject* pattern = nullptr;
        // The benchmark's argument: 1 fills the list with avatars, 0 with plain pictures. The
        // difference between the two runs is what the avatars cost.
        if (state.range(0)) {
            roster->avatar = UIHelper::New<CommonVexoAvatar>("Components/CommonVexoAvatar", view);
            pattern = roster->avatar->GetObject();
        } else {
            pattern = SceneObject::CreateRect("picture", view);
            pattern->AddComponent<Image>()->SetSprite(SpriteCatalogue::Get("avatars/beast"));
            roster->picture = pattern->AddComponent<DynamicScrollerCellView>();
        }
        // The pattern is only the model that GetCellView receives, so it must not show up in the
        // view itself.
        pattern->SetActive(false);
        auto* list = SceneObject::CreateRect("list", view)->AddComponent<DynamicScroller>();
        list->cellPerLine = 4;
        // The scroller learns the number and size of its cells from the delegate, so this is set
        // before ReloadData.
        list->delegate = roster;
        list->ReloadData();

        float place = 0;
        const auto flick = [&] {
            // 1000 cells make 250 lines of 236, which is 59000. Less the view's height of 1000,
            // the range ends at 58000, where fmod starts again near the top. The 10 + 900 flicks
            // of a run reach 54600, so they don't get that far.
            place = std::fmod(place + 60, Count / 4 * Length - 1000);
            // The list moves inside the measured function, so that the work of bringing new cells
            // into view counts as part of the frame.
            return FrameCost::Measure(renderer, [&] { list->SetPosition(place); });
        };
        for (int i = 0; i < 10; ++i) flick(); // loads fonts and pictures
        double own = 0, longest = 0;
        for (auto _ : state) {
            const FrameCost frame = flick();
            // The reported time is that of the whole frame. The client's own share goes into the
            // counters below.
            state.SetIterationTime(frame.whole);
            own += frame.own;
            longest = std::max(longest, frame.own);
        }
        // The library divides this sum by the number of iterations: 0.9 s over 900 frames is shown
        // as 1000.
        state.counters["own us"] = benchmark::Counter(own * 1e6, benchmark::Counter::kAvgIterations);
        state.counters["longest own ms"] = longest * 1000;
        // The locator would otherwise keep the fetcher alive beyond this benchmark.
        Locator<GenesFetcher>::Set(nullptr);
        Frame::Shutdown();
    }
    Resources::ClearFolders();
}
// With a fixed number of iterations, both variants scroll over the same distance.
BENCHMARK(CreaturesFlyBy)
    ->Arg(0)
    ->Arg(1)
    ->ArgName("avatars")
    ->UseManualTime()
    ->Iterations(900)
    ->Unit(benchmark::kMicrosecond);

/// A frame without any input. The number of drawing requests shows whether anything is laid out again.
void WidgetsRest(benchmark::State& state, const char* page) {
    Installation::Open();
    Mixer::Init();
    const auto window =
        Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
    if (!window) return state.SkipWithError("Can't open a window");
    Scenes::Start("Widgets");
    Scenes::Find(page)->GetComponent<Toggle>()->SetValue(true);
    // Five seconds of frames, so that what opening the page sets off can finish before anything is
    // counted.
    for (int i = 0; i < 300; ++i) Frame::Run(1.0 / 60);
    // Drops a request left over from these frames, which would otherwise be counted with the first
    // measured one.
    Frame::TakeDrawingRequest();
    int drawings = 0;
    const std::int64_t before = allocations;
    for (auto _ : state) {
        Frame::Run(1.0 / 60);
        drawings += Frame::TakeDrawingRequest();
    }
    // Both counters are totals over all 600 frames, not averages.
    state.counters["allocations"] = static_cast<double>(allocations - before);
    state.counters["drawings"] = drawings;
    Frame::Shutdown();
    Resources::ClearFolders();
}
BENCHMARK_CAPTURE(WidgetsRest, cards, "Cards")->Iterations(600)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WidgetsRest, goods, "Goods")->Iterations(600)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WidgetsRest, choices, "Choices")->Iterations(600)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WidgetsRest, inputs, "Inputs")->Iterations(600)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(WidgetsRest, tips, "Tips")->Iterations(600)->Unit(benchmark::kMicrosecond);

} // namespace
