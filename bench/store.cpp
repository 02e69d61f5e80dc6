#include "engine/core/Frame.h"
#include "store/Middlewares.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/Reducers.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

namespace {

constexpr std::size_t sliceCount = 47;

/// Stands in for a slice that has no part in the action.
class OtherReducer final : public StateSliceReducer {
public:
    explicit OtherReducer(std::size_t number)
        : StateSliceReducer(fmt::format("production-otherState{}.json", number),
                            std::make_shared<LoginData>()) {}
    Slice Reduce(const Slice& old, StoreAction&) override { return old; }
    std::string ToText(const ResponseData&) const override { return ""; }
};

/// A change of one slice on its whole way, with somebody who listens.
void StoreLocalAction(benchmark::State& state) {
    DataStore::Reducers reducers = MakeReducers();
    while (reducers.size() < sliceCount) reducers.push_back(std::make_unique<OtherReducer>(reducers.size()));
    using namespace Middlewares;
    DataStore::Instance()->Initialize({StoreApi, StorePersistence, StoreNextAction, StoreListActions},
                                      std::move(reducers));
    int changes = 0;
    Object listener;
    DataStore::eventDataStoreChange.Add(&listener, [&] { ++changes; });

    const auto change = [] {
        const ActionPtr action = StoreActions::OverrideZemboToken("", "token");
        action->next = nullptr; // storing it is another matter
        DataStore::Instance()->DispatchNoWait(action);
    };
    for (auto _ : state) change();

    const std::size_t before = mallinfo2().uordblks;
    for (int i = 0; i < 1000; ++i) change();
    state.counters["bytes left by 1000"] =
        static_cast<double>(mallinfo2().uordblks) - static_cast<double>(before);
    Frame::Shutdown();
}
BENCHMARK(StoreLocalAction)->Unit(benchmark::kMicrosecond);

} // namespace
