/*
 * Times whole frames of the UI at rest, with one changing label, while a list scrolls, with a
 * thousand tweens and while a layout is recomputed. Each benchmark builds its objects around a
 * Screen and passes Screen::Measure a function that changes something before each frame. Measure
 * runs a few frames first, then reports the time, allocations and draw calls of the rest. Without
 * a window the frames still run, but nothing is drawn, so such times can't be compared with those
 * from a device that draws.
 */
#include "engine/ui/Canvas.h"

#include "../tests/Allocations.h"
#include "engine/animation/Tween.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Window.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/Drawable.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/LineGroup.h"
#include "engine/ui/RecyclingList.h"

#include <benchmark/benchmark.h>

namespace {

/// Fills a list with rows of ten images and a label.
class Rows : public Component, public IListSource {
public:
    // Returns the parent of the label's object as the cell. This relies on the label being a
    // direct child of the row; if it were nested deeper, an inner object would be returned
    // instead.
    SceneObject* GetCell(RecyclingList& list, int index) override {
        auto* label = list.Take(row)->GetComponentInChildren<Label>();
        label->SetText(std::to_string(index));
        return label->GetObject()->GetParent();
    }
    // Must agree with the height of the template row and with the 100 units per entry that
    // ScrollingList reckons with.
    float GetCellLength(RecyclingList&, int) override { return 100; }

    SceneObject* row = nullptr;
};

} // namespace

REFLECT(Rows, Component) {}

namespace {

// With a null parent, the object is under no canvas, which ThousandTweensUnseen makes use of.
SceneObject* Add(SceneObject* parent, Vec2 place, Vec2 size) {
    SceneObject* object = SceneObject::CreateRect("thing", parent);
    object->GetRectTransform()->SetSizeDelta(size);
    object->GetRectTransform()->SetAnchoredPosition(place);
    return object;
}

/// A canvas. Its frames are drawn off screen if this device can draw.
class Screen {
public:
    Screen()
        : canvas(SceneObject::CreateRect("Canvas")) {
        Resources::AddFolder(PROJECT_FOLDER "/assets");
        window = Window::Open({.title = "benchmark", .width = 1920, .height = 1080, .offScreen = true});
        if (window) renderer = std::make_unique<Renderer>(*window);
        canvas->AddComponent<Canvas>();
    }
    // Runs before the members are destroyed, so the renderer and window still exist during the
    // shutdown.
    ~Screen() { Frame::Shutdown(); }

    void Run() {
        Frame::Run(1.0 / 60);
        // The request is taken first, so it is used up even if there is no renderer. A frame that
        // asks for no drawing costs only Frame::Run.
        if (!Frame::TakeDrawingRequest() || !renderer) return;
        const Camera camera;
        renderer->Begin(camera);
        for (Drawable* drawable : DrawList::Get()) drawable->Draw(*renderer);
        renderer->End();
        window->Present();
    }

    /// Repeats a frame, calling `change` with the frame's number before each.
    template <class F>
    void Measure(benchmark::State& state, F change) {
        // These frames get the numbers 0 to 9 and the measured ones go on from 10, so a change
        // that depends on the number continues without a jump.
        for (int i = 0; i < 10; ++i) {
            change(i);
            Run();
        }
        // Drops the draw calls of the first ten frames, which would otherwise raise the average.
        if (renderer) renderer->TakeStatistics();
        // Unlike in FrameCost, the allocations of `change` and of drawing are included.
        const std::size_t before = allocations;
        int number = 10;
        for (auto _ : state) {
            change(number++);
            Run();
        }
        using benchmark::Counter;
        state.counters["allocations"] =
            Counter(static_cast<double>(allocations - before), Counter::kAvgIterations);
        if (renderer)
            state.counters["draw calls"] = Counter(renderer->TakeStatistics().calls, Counter::kAvgIterations);
    }

    /// Adds 1,000 images and 300 labels.
    void Fill() {
        for (int i = 0; i < 1000; ++i) {
            // Forty columns and 25 rows, 45 by 40 units apart, so images of 40 by 30 don't overlap
            // each other. Image 41 is in column 1 of row 1, at (-855, -460).
            const Vec2 place = {static_cast<float>(i % 40 * 45 - 900), static_cast<float>(i / 40 * 40 - 500)};
            images.push_back(Add(canvas, place, {40, 30})->AddComponent<Image>());
        }
        for (int i = 0; i < 300; ++i) {
            // Twenty columns and 15 rows, 90 by 65 units apart. The labels lie over the same area
            // as the images.
            const Vec2 place = {static_cast<float>(i % 20 * 90 - 900), static_cast<float>(i / 20 * 65 - 500)};
            labels.push_back(Add(canvas, place, {80, 40})->AddComponent<Label>());
            labels.back()->SetText("Label " + std::to_string(i));
        }
    }

    // Declared before the renderer, which refers to it, so that the renderer is destroyed first.
    std::unique_ptr<Window> window;
    std::unique_ptr<Renderer> renderer;
    SceneObject* canvas;
    std::vector<Image*> images;
    std::vector<Label*> labels;
};

void RestingCanvas(benchmark::State& state) {
    Screen screen;
    screen.Fill();
    screen.Measure(state, [](int) {});
}
BENCHMARK(RestingCanvas)->Unit(benchmark::kMicrosecond);

void CanvasWithOneChangingLabel(benchmark::State& state) {
    Screen screen;
    screen.Fill();
    // Alternates between two texts, so that the label differs from the frame before in every
    // frame.
    screen.Measure(state, [&](int i) { screen.labels[0]->SetText(i % 2 ? "12 gems" : "34 gems"); });
}
BENCHMARK(CanvasWithOneChangingLabel)->Unit(benchmark::kMicrosecond);

void ScrollingList(benchmark::State& state) {
    Screen screen;
    SceneObject* window = Add(screen.canvas, {}, {1200, 900});
    auto* rows = window->AddComponent<Rows>();
    rows->row = Add(window, {}, {1200, 100});
    for (int i = 0; i < 10; ++i)
        Add(rows->row, {static_cast<float>(i * 100 - 500), 0}, {80, 80})->AddComponent<Image>();
    Add(rows->row, {500, 0}, {100, 40})->AddComponent<Label>();
    // Only switched off once its images and label are in place, since the list takes its cells
    // from this row.
    rows->row->SetActive(false);
    auto* list = SceneObject::CreateRect("list", window)->AddComponent<RecyclingList>();
    const auto count = static_cast<int>(state.range(0));
    list->Show(rows, count);
    // Scrolls there and back by 30 units per frame, over as many entries as the short list has.
    screen.Measure(state, [&](int i) {
        // The place rises to 4000 and falls again: frame 100 gives 3000, and frame 200 gives 8000
        // - 6000 = 2000. The last term centres this stretch in a longer list: it is 0 for 50
        // entries and 247,500 for 5000.
        const int place = i * 30 % 8000;
        list->SetPosition(static_cast<float>(std::min(place, 8000 - place)) +
                          static_cast<float>(count * 100 - 5000) / 2);
    });
}
BENCHMARK(ScrollingList)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);

void ThousandTweens(benchmark::State& state) {
    Screen screen;
    screen.Fill();
    // At 60 frames per second, one way takes 42 frames. All images move, so the canvas changes
    // from frame to frame, unlike in RestingCanvas.
    for (Image* image : screen.images)
        Tween::MoveBy(image, {30, 20}, 0.7f).Ease(Ease::InOutSine).Loop(-1, LoopType::Yoyo);
    screen.Measure(state, [](int) {});
}
BENCHMARK(ThousandTweens)->Unit(benchmark::kMicrosecond);

/// The tweens alone, on invisible objects.
void ThousandTweensUnseen(benchmark::State& state) {
    Screen screen;
    for (int i = 0; i < 1000; ++i)
        Tween::MoveBy(Add(nullptr, {}, {40, 30}), {30, 20}, 0.7f).Loop(-1, LoopType::Yoyo);
    screen.Measure(state, [](int) {});
}
BENCHMARK(ThousandTweensUnseen)->Unit(benchmark::kMicrosecond);

/// A column of a hundred rows with ten children each. One of the children changes its preferred size.
void LayoutOfThousand(benchmark::State& state) {
    Screen screen;
    SceneObject* column = Add(screen.canvas, {}, {1000, 1000});
    column->AddComponent<VerticalGroup>();
    LayoutElement* last = nullptr;
    for (int i = 0; i < 100; ++i) {
        SceneObject* row = Add(column, {}, {1000, 10});
        row->AddComponent<HorizontalGroup>()->controlWidth = true;
        for (int k = 0; k < 10; ++k) last = &LayoutElement::Of(*Add(row, {}, {90, 10}));
    }
    // `last` is the tenth child of the hundredth row. Its size switches between 50 and 51, because
    // a constant size would change nothing after the first frame. The objects have no images or
    // labels.
    screen.Measure(state, [&](int i) { last->SetPreferredSize(0, static_cast<float>(50 + i % 2)); });
}
BENCHMARK(LayoutOfThousand)->Unit(benchmark::kMicrosecond);

} // namespace
