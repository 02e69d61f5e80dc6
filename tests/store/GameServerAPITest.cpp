/*
 * Runs requests from dispatch to the changed slice against a practice server and checks outcomes,
 * timeouts, lists, follow-up actions, listeners, priorities and the change of player. Actions
 * report through their own response, error and isDone, while slices are compared through the
 * store's root. Nothing advances unless frames run, so the tests wait with Finish or RunUntil, or
 * run a fixed number of frames to show that nothing more happens.
 */
#include "store/GameServerAPI.h"

#include "PracticeServer.h"
#include "StoreTest.h"
#include "engine/data/Json.h"
#include "models/LoginData.h"
#include "models/PlayerStatData.h"
#include "store/actions/AccountActions.h"
#include "store/actions/StoreActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/PlayerStatReducer.h"

#include <gmock/gmock.h>

namespace {

const std::string mila = "0x0000000000000000000000000000000000000a11";

/// The complete store with a practice server. Each test runs twice: once with actions that go through the
/// store's queue, and once with actions that bypass it.
class GameServerAPITest : public StoreTest, public testing::WithParamInterface<bool> {
protected:
    // The address has to be set before the first request, and the changed configuration has to be
    // on the server before it is fetched. The unchanged file has dispatchNoWait on, so only the
    // queued variant overrides it.
    GameServerAPITest() {
        EnvironmentConfig::MatchMakerPrefix = server.Address() + "/v1";
        if (GetParam()) {
            server.Command("config",
                           R"({"configuration": {"config": {"common": {"dispatchNoWait": false}}}})");
        }
        const std::string file = server.Address() + "/content/vexo-app-config-base-dev.json";
        Finish(StoreActions::GetRemoteConfig(file));
        EXPECT_EQ(RemoteConfigRoot::Current().common.dispatchNoWait, !GetParam());
        SignIn(mila);
    }

    void SignIn(const std::string& userId) {
        // Restores the login slice from text with a token from the server, so no login request is
        // needed.
        const Json login{{"userId", userId}, {"gameToken", server.SignIn()}};
        Finish(StoreActions::RestoreData(LoginStateReducer::Name(), login.ToText()));
    }

    PracticeServer server;
};

TEST_P(GameServerAPITest, ReportsTheOutcomeOfARequest) {
    // The fault is pasted after "do":, so it can bring further fields along, such as the seconds
    // of a delay. A cut or closed connection has no status and gives code 0, which is why success
    // needs -1.
    const struct {
        const char* fault;
        std::int64_t code; // -1 for success
    } cases[] = {
        {R"("delay", "seconds": 0.3)", -1},
        {R"("status", "status": 503, "body": {"error": "Tea time"})", 503},
        {R"("nonsense")", static_cast<std::int64_t>(ApiErrorKind::RequestNotJson)},
        {R"("cut")", 0},
        {R"("close")", 0},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.fault);
        server.Command("faults", fmt::format(R"({{"path": "/players/me/stats", "do": {}}})", one.fault));
        const ActionPtr action = Finish(StoreActions::GetPlayerStats());
        EXPECT_TRUE(action->isDone);
        EXPECT_EQ(action->response.has_value(), one.code == -1);
        EXPECT_EQ(action->error ? action->error->errorCode : -1, one.code);
        EXPECT_TRUE(!action->error || !action->error->errorMessage.empty());
    }
}

TEST_P(GameServerAPITest, StopsWaitingButAcceptsALateAnswer) {
    server.Command("faults", R"({"path": "/players/me/stats", "do": "hold"})");
    const ActionPtr action = StoreActions::GetPlayerStats();
    const Task<ActionPtr> task = GameServerAPI::DispatchAsync(action, 0.2);
    ASSERT_TRUE(RunUntil([&] { return task.IsDone(); }));
    // A timeout sets the error but doesn't finish the action. That leaves room for the late
    // answer, which fills in the response and removes the error again.
    EXPECT_FALSE(action->isDone);
    ASSERT_TRUE(task.GetResult()->error);
    EXPECT_TRUE(action->error->Is(ApiErrorKind::RequestTimeout));

    const DataStore::RootState before = GameServerAPI::Store();
    server.Command("release", "{}");
    ASSERT_TRUE(RunUntil([&] { return GameServerAPI::Store() != before; }));
    EXPECT_TRUE(action->response);
    EXPECT_FALSE(action->error);
}

TEST_P(GameServerAPITest, ReportsWhetherAWholeListSucceeded) {
    std::vector<ActionPtr> actions;
    for (int i = 0; i < 50; ++i) actions.push_back(StoreActions::GetPlayerStats());
    Task<bool> task = GameServerAPI::DispatchListAsync(actions);
    ASSERT_TRUE(RunUntil([&] { return task.IsDone(); }));
    EXPECT_TRUE(task.GetResult());
    for (const ActionPtr& action : actions) EXPECT_TRUE(action->response);

    server.Command("faults", R"({"path": "/players/me/stats", "do": "status"})");
    task = GameServerAPI::DispatchListAsync(
        {StoreActions::GetPlayerStats(), StoreActions::ListActions({}), StoreActions::GetPlayerStats()});
    ASSERT_TRUE(RunUntil([&] { return task.IsDone(); }));
    EXPECT_FALSE(task.GetResult());
    // An empty list succeeds at once; the result is read without running a frame.
    EXPECT_TRUE(GameServerAPI::DispatchListAsync({}).GetResult());
}

TEST_P(GameServerAPITest, CustomDispatchChangesNoSlices) {
    const DataStore::RootState before = GameServerAPI::Store();
    const ActionPtr action = StoreActions::GetPlayerStats();
    const Task<ActionPtr> task = GameServerAPI::DispatchCustomAsync(action);
    ASSERT_TRUE(RunUntil([&] { return task.IsDone(); }));
    EXPECT_TRUE(action->response);
    EXPECT_TRUE(action->next);
    // The follow-up action is set but must not be dispatched, so it gets a second in which it
    // could show up.
    for (int i = 0; i < 10; ++i) Frame::Run(0.1);
    EXPECT_EQ(GameServerAPI::Store(), before);
}

/// Records the hub's tokens in the order in which actions are reduced.
struct TokenWatch : Object {
    TokenWatch() { GameServerAPI::RegisterDataStoreChangeEvent(this, &TokenWatch::OnChange); }
    void OnChange(const DataStore::RootState& old, const DataStore::RootState& now) {
        // Compares the login slices, since the event is also raised when another slice changes.
        if (old->GetLoginData() != now->GetLoginData()) tokens.push_back(now->GetLoginData()->zemboToken);
    }
    std::vector<std::string> tokens;
};

// Makes an action whose only visible effect is its token. Without its usual follow-up, the
// recorded order contains just what a test has dispatched.
ActionPtr Keep(const char* token) {
    const ActionPtr action = StoreActions::OverrideZemboToken("", token);
    action->next = nullptr;
    return action;
}

TEST_P(GameServerAPITest, DispatchesFollowUpsAndLists) {
    const TokenWatch watch;
    const ActionPtr first = Keep("first");
    first->next = Keep("next");
    const ActionPtr list = StoreActions::ListActions({Keep("a"), Keep("b")});
    list->parameters["text"] = "c";
    // The frames in between let each action finish before the next one starts. The last dispatch
    // repeats the first action, but "next" appears only once: a follow-up isn't run again with an
    // action that is reused.
    for (const ActionPtr& action : {first, list, first}) {
        GameServerAPI::Dispatch(action);
        for (int i = 0; i < 30; ++i) Frame::Run(0.1);
    }
    EXPECT_THAT(watch.tokens, testing::ElementsAre("first", "next", "a", "b", "first"));
}

struct StatsView : Object {
    void OnStats(const std::shared_ptr<const PlayerStatData>& old,
                 const std::shared_ptr<const PlayerStatData>& now) {
        told.emplace_back(old->ranking.tier, now->ranking.tier);
    }
    std::vector<std::pair<std::string, std::string>> told;
};

TEST_P(GameServerAPITest, NotifiesListenersOfOneSlice) {
    StatsView view;
    // Registering the same listener twice must still lead to a single call per change.
    for (int i = 0; i < 2; ++i) {
        GameServerAPI::RegisterStateChangeEvent<PlayerStatData>(&view, &StatsView::OnStats);
    }
    Finish(StoreActions::GetPlayerStats());
    Finish(StoreActions::CleanupToken("none")); // changes another slice
    EXPECT_THAT(view.told, testing::ElementsAre(testing::Pair("bronze-3", "silver-2")));
    GameServerAPI::UnregisterStateChangeEvent<PlayerStatData>(&view, &StatsView::OnStats);
    Finish(StoreActions::GetPlayerStats());
    EXPECT_EQ(view.told.size(), 1);
}

TEST_P(GameServerAPITest, DispatchesTransparentActionsByPriority) {
    using Priority = TransparentActionPriority;
    const auto enqueue = &GameServerAPI::EnqueueTransparentAction;
    const TokenWatch watch;
    // The lowest priority is enqueued first, so the order a, b, c can only come from the
    // priorities, and a before b from the order within one priority.
    enqueue(Keep("c"), Priority::Third);
    enqueue(Keep("a"), Priority::First);
    enqueue(Keep("b"), Priority::First);
    ASSERT_TRUE(RunUntil([&] { return watch.tokens.size() == 3; }));
    EXPECT_THAT(watch.tokens, testing::ElementsAre("a", "b", "c"));

    const ActionPtr slow = StoreActions::GetPlayerStats();
    enqueue(slow, Priority::Fifth);
    for (int i = 0; i < 4; ++i) Frame::Run(0.1);
    // By now the slow request has left the queue. Clearing drops "d", which still waits, but lets
    // the running request finish.
    enqueue(Keep("d"), Priority::First);
    GameServerAPI::ClearTransparentActions();
    ASSERT_TRUE(RunUntil([&] { return slow->isDone; }));
    for (int i = 0; i < 10; ++i) Frame::Run(0.1);
    EXPECT_EQ(watch.tokens.size(), 3);
}

TEST_P(GameServerAPITest, ClearsPersonalSlicesForAnotherPlayer) {
    const std::string name = PlayerStatReducer::Name();
    const Slice empty = GameServerAPI::Store()->GetState(name);
    Finish(StoreActions::GetPlayerStats());
    // Writes the slice's file, so that its absence at the end shows that it was deleted.
    Finish(StoreActions::PersistData(name));
    const Slice filled = GameServerAPI::Store()->GetState(name);
    ASSERT_NE(filled, empty);

    // Signing out alone clears nothing. The decision is made at the next login, by comparing the
    // player's id with the previous one.
    Finish(StoreActions::RemoveData(LoginStateReducer::Name()));
    SignIn(mila);
    EXPECT_EQ(GameServerAPI::Store()->GetState(name), filled) << "the same player came back";

    Finish(StoreActions::RemoveData(LoginStateReducer::Name()));
    SignIn("0x2");
    EXPECT_EQ(GameServerAPI::Store()->GetState(name), empty);
    EXPECT_FALSE(Files::Exists(DataFolder::File(name)));
}

// The parameter is true for the variant that goes through the queue. The names replace the default
// suffixes 0 and 1 in the test's name.
INSTANTIATE_TEST_SUITE_P(, GameServerAPITest, testing::Bool(),
                         [](const auto& test) { return test.param ? "Queued" : "AtOnce"; });

} // namespace
