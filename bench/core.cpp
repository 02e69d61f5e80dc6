#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"

#include <benchmark/benchmark.h>

namespace {

class Spinner : public Component {
public:
    Routine Wait() {
        co_await Until([] { return false; });
    }

    int turns = 0;

protected:
    void OnFrame() override { ++turns; }
};

/// A component like a list's row: some plain fields, references to its parts, and a bound click.
class Row : public Component {
public:
    void OnPick() { ++picks; }

    Event<> onClick;
    Ref<Row> next;
    Ref<SceneObject> icon;
    std::string title = "The seven lost shells of the outer reef";
    Color color;
    int count = 0;
    int picks = 0;
};

} // namespace

REFLECT(Spinner, Component) {}
REFLECT(Row, Component) {
    FIELDS(onClick, next, icon, title, color, count);
    METHODS(OnPick);
}

namespace {

void FrameOfTenThousandComponents(benchmark::State& state) {
    for (int i = 0; i < 10'000; ++i) SceneObject::Create("o")->AddComponent<Spinner>();
    Frame::Run(0.1);
    for (auto _ : state) Frame::Run(0.1);
    Frame::Shutdown();
}
BENCHMARK(FrameOfTenThousandComponents)->Unit(benchmark::kMicrosecond);

/// Deactivates a tree, as pools and closing views do, while `range(0)` routines are running elsewhere. The
/// number of routines should make no difference.
void SwitchOffTreeOfTwoThousand(benchmark::State& state) {
    auto* busy = SceneObject::Create("busy")->AddComponent<Spinner>();
    for (int i = 0; i < state.range(0); ++i) busy->StartRoutine(busy->Wait());
    SceneObject* tree = SceneObject::Create("tree");
    for (int i = 1; i < 2000; ++i) SceneObject::Create("o", tree)->AddComponent<Row>();
    Frame::Run(0.1);
    for (auto _ : state) {
        tree->SetActive(false);
        state.PauseTiming();
        tree->SetActive(true);
        state.ResumeTiming();
    }
    Frame::Shutdown();
}
BENCHMARK(SwitchOffTreeOfTwoThousand)->Arg(0)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// Fills a pool. The time per object should hardly grow with the number of objects.
void MakeAndSwitchOff(benchmark::State& state) {
    std::vector<SceneObject*> objects(static_cast<std::size_t>(state.range(0)));
    SceneObject* pool = SceneObject::Create("pool");
    for (auto _ : state) {
        for (SceneObject*& object : objects) {
            object = SceneObject::Create("o", pool);
            object->AddComponent<Spinner>();
        }
        for (SceneObject* object : objects) object->SetActive(false);
        state.PauseTiming();
        // Creates the next pool first, so that the heap isn't returned to the system each time.
        SceneObject* const old = std::exchange(pool, SceneObject::Create("pool"));
        old->DestroyNow();
        Frame::Run(0.1);
        state.ResumeTiming();
    }
    Frame::Shutdown();
}
BENCHMARK(MakeAndSwitchOff)->Arg(1000)->Arg(20'000)->Unit(benchmark::kMicrosecond);

void CopyOfListEntry(benchmark::State& state) {
    SceneObject* entry = SceneObject::CreateRect("entry");
    std::vector<Row*> rows = {entry->AddComponent<Row>()};
    for (int i = 1; i < 20; ++i) {
        SceneObject* part = SceneObject::CreateRect("part", i % 4 ? rows.back()->GetObject() : entry);
        rows.push_back(part->AddComponent<Row>());
        rows[i - 1]->next = rows[i];
        rows[i]->icon = entry;
    }
    TypeOf<Event<>>().AsEvent()->Bind(&rows[3]->onClick, {entry->GetComponent<Row>(), "OnPick", {}});
    entry->SetActive(false);
    for (auto _ : state) {
        SceneObject* copy = entry->Copy(nullptr);
        state.PauseTiming();
        copy->DestroyNow();
        Frame::Run(0.1);
        state.ResumeTiming();
    }
    Frame::Shutdown();
}
BENCHMARK(CopyOfListEntry)->Unit(benchmark::kMicrosecond);

void EventWithHundredListeners(benchmark::State& state) {
    std::vector<std::unique_ptr<Row>> rows;
    Event<> event;
    for (int i = 0; i < 100; ++i) {
        rows.push_back(std::make_unique<Row>());
        event.Add(rows.back().get(), &Row::OnPick);
    }
    for (auto _ : state) event();
}
BENCHMARK(EventWithHundredListeners)->Unit(benchmark::kMicrosecond);

} // namespace
