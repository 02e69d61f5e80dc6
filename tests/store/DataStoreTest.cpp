/*
 * Exercises the store with one slice that adds up numbers, so the count shows which actions were
 * reduced. An action passes through the middlewares in order, then the reducer, the callback and
 * the change event. The tests hook into these stages and run frames by hand until the work is
 * done. The fixture sends actions either through the queue or at once, and both ways must give the
 * same results.
 */
#include "store/DataStore.h"

#include "StoreTest.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

/// The sum of the parameter "add" in all actions.
struct TallyData : ResponseData {
    std::string_view GetName() const override { return "TallyData"; }
    int count = 0;
};
REFLECT(TallyData) {
    FIELDS(count);
}

namespace {

class TallyReducer final : public SliceReducer<TallyReducer, TallyData> {
public:
    static constexpr const char* key = "tally";

    explicit TallyReducer(std::function<void(StoreAction&)> onReduce)
        : onReduce(std::move(onReduce)) {}

private:
    // Returns the old pointer if nothing is added, which is how an unchanged slice stays
    // identical. Otherwise it changes a copy, because earlier states may still be held elsewhere,
    // as `before` is in KeepsUnchangedSlices.
    Value Next(const Value& old, StoreAction& action) override {
        onReduce(action);
        const int added = action.Get<int>("add");
        if (added == 0) return old;
        auto next = std::make_shared<TallyData>(*old);
        next->count += added;
        return next;
    }

    std::function<void(StoreAction&)> onReduce;
};

/// A store with a single slice. Each test runs twice: with and without the queue.
class DataStoreTest : public testing::TestWithParam<bool> {
protected:
    void Initialize(
        std::vector<DataStore::Middleware> middlewares,
        std::function<void(StoreAction&)> onReduce = [](StoreAction&) {}) {
        DataStore::Reducers reducers;
        reducers.push_back(std::make_unique<TallyReducer>(std::move(onReduce)));
        DataStore::Instance()->Initialize(std::move(middlewares), std::move(reducers));
    }
    ~DataStoreTest() override { Frame::Shutdown(); }

    static ActionPtr Add(int number) {
        return std::make_shared<StoreAction>(StoreActionType::SpinWheel,
                                             StoreAction::Parameters{{"add", number}});
    }
    // GetParam works just in tests made with TEST_P, so the queue test below calls the store
    // directly.
    static void Dispatch(const ActionPtr& action, ActionCallback callback = {}) {
        const auto store = DataStore::Instance();
        const bool isQueued = GetParam();
        if (isQueued) {
            store->Dispatch(action, std::move(callback));
        } else {
            store->DispatchNoWait(action, std::move(callback));
        }
    }
    static void RunFrames(int count) {
        for (int i = 0; i < count; ++i) Frame::Run(0.1);
    }
    static int Count(const StoreState& state) {
        return std::static_pointer_cast<const TallyData>(state.GetState("tally"))->count;
    }
    static int Count() { return Count(*DataStore::Store()); }
};

void PassOn(const DataStore::RootState&, const ActionPtr& action, const DataStore::Next& next) {
    next(action);
}

TEST_P(DataStoreTest, RunsReducersThenTheCallbackThenEvents) {
    std::vector<std::string> told;
    Initialize({PassOn}, [&](StoreAction&) { told.push_back("reducer"); });
    Object listener;
    DataStore::eventDataStoreChange.Add(&listener, [&](const auto& old, const auto& now) {
        told.push_back(fmt::format("event {}-{}", Count(*old), Count(*now)));
    });
    // Without an action nothing happens, and even the callback isn't called.
    Dispatch(nullptr, [&](const auto&) { told.push_back("nothing"); });
    Dispatch(Add(2), [&](const auto&) { told.push_back(fmt::format("callback {}", Count())); });
    RunFrames(3);
    EXPECT_THAT(told, ElementsAre("reducer", "callback 2", "event 0-2"));
}

TEST_P(DataStoreTest, KeepsResultsOfNestedActions) {
    bool isFirst = true;
    std::vector<int> counts;
    // The reducer adds 10 while the 1 is still being reduced, and the callback adds 100, which
    // makes 111 if no result overwrites another. The flag is cleared before the dispatch, since a
    // nested action may enter the reducer again right away.
    Initialize({PassOn}, [&](StoreAction&) {
        if (!isFirst) return;
        isFirst = false;
        Dispatch(Add(10));
    });
    Object listener;
    DataStore::eventDataStoreChange.Add(&listener,
                                        [&](const auto&, const auto& now) { counts.push_back(Count(*now)); });
    Dispatch(Add(1), [&](const auto&) { Dispatch(Add(100)); });
    RunFrames(8);
    EXPECT_EQ(Count(), 111);
    EXPECT_TRUE(std::ranges::is_sorted(counts)) << "listeners never get an outdated state";
}

TEST_P(DataStoreTest, WaitsForMiddlewaresAndUsesTheirAction) {
    const ActionPtr other = Add(5);
    Initialize({[&](const auto&, const auto&, const DataStore::Next& next) {
                    // `next` is copied because the reference is gone when the frames have passed;
                    // `other` lives until the end of the test.
                    Later::Call(Frames(4), [&, next] {
                        next(other);
                        next(Add(1000)); // ignored, since `next` only works once
                    });
                },
                [](const auto&, const ActionPtr& action, const auto&) {
                    // Sees the replacement rather than the original. It throws without calling
                    // `next`, yet the action has to go on to PassOn.
                    EXPECT_EQ(action->Get<int>("add"), 5);
                    throw std::runtime_error("broken");
                },
                PassOn});
    const Log::Capture log;
    ActionPtr reduced;
    Dispatch(Add(1), [&](const ActionPtr& action) { reduced = action; });
    RunFrames(3);
    // The first middleware is still waiting for its four frames.
    EXPECT_EQ(Count(), 0);
    RunFrames(6);
    EXPECT_EQ(Count(), 5);
    EXPECT_EQ(reduced, other);
    EXPECT_TRUE(log.Contains("broken"));
}

TEST_P(DataStoreTest, KeepsUnchangedSlices) {
    Initialize({});
    const DataStore::RootState before = DataStore::Store();
    Dispatch(Add(0));
    RunFrames(2);
    // Compares pointers, not contents: an equal copy would fail here.
    EXPECT_EQ(DataStore::Store()->GetState("tally"), before->GetState("tally"));
    Dispatch(Add(1));
    RunFrames(2);
    EXPECT_NE(DataStore::Store()->GetState("tally"), before->GetState("tally"));
    EXPECT_EQ(Count(*before), 0);
}

INSTANTIATE_TEST_SUITE_P(, DataStoreTest, testing::Bool(),
                         [](const auto& test) { return test.param ? "Queued" : "AtOnce"; });

using DataStoreQueueTest = DataStoreTest;

TEST_F(DataStoreQueueTest, AdvancesOneActionByOneStepPerFrame) {
    Initialize({PassOn, PassOn, PassOn, PassOn});
    int idle = 0;
    std::vector<std::int64_t> frames;
    for (int i = 0; i < 2; ++i) {
        DataStore::Instance()->Dispatch(Add(1), [&](const auto&) { frames.push_back(Clock::Frame()); });
    }
    const std::int64_t start = Clock::Frame();
    RunFrames(1);
    DataStore::eventAllWorkDone.Add([&] { ++idle; });
    RunFrames(12);
    // The second action ends 11 - 6 = 5 frames after the first: one for each of the four
    // middlewares and one for the store's own step. While the first is under way, the second
    // waits.
    EXPECT_THAT(frames, ElementsAre(start + 6, start + 11));
    // Fires once for both actions, not after each.
    EXPECT_EQ(idle, 1);
}

#ifndef NDEBUG
TEST_F(StoreTest, LogStoreHidesTokens) {
    GameServerAPI::Dispatch(
        StoreActions::RestoreData(LoginStateReducer::Name(), R"({"userId": "me", "gameToken": "secret"})"));
    const auto before = std::filesystem::current_path();
    // LogStore writes into a folder below the current directory, so the test moves to `root` and
    // goes back afterwards.
    std::filesystem::current_path(root);
    DataStore::Instance()->LogStore();
    std::filesystem::current_path(before);
    const std::string text = Files::Read(root + "/store/" + LoginStateReducer::Name()).value_or("");
    // Finding the id proves that the slice was written, so the missing token isn't due to an empty
    // file.
    EXPECT_THAT(text, testing::HasSubstr("me"));
    EXPECT_THAT(text, testing::Not(testing::HasSubstr("secret")));
}
#endif

} // namespace
