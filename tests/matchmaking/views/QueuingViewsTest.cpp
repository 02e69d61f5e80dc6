/*
 * Tests the view that searches for an opponent and the one for a custom server, with a scripted
 * client in place of matchmaking. The view asks for a match when it finds the client ready, then
 * follows the client's state frame by frame to choose its message, enable cancelling or close.
 * Enter sets such a state and runs one frame, and the client's requests and abort count show what
 * the view asked for. A last test covers the parser of typed requests.
 */
#include "../../engine/platform/FreshFolder.h"
#include "Hands.h"

#include "app/Installation.h"
#include "app/kit/Locator.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "matchmaking/views/MatchMakingData.h"
#include "matchmaking/views/RequestText.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "ui/framework/UIManager.h"

#include <gtest/gtest.h>

namespace {

using State = MatchMakingStateType;

/// A fake matchmaking whose state is set by the test.
class ScriptedClient : public IPlayerStateClient, public Object {
public:
    State GetStateType() const override { return state; }
    void RequesteMatch(const MMRequest& request) override {
        requests.push_back(request);
        // Leaves Idle at once, as a view that still saw Idle would take the search for ended.
        state = State::Requesting;
    }
    // Only counts and keeps the state, so each test decides how matchmaking reacts to an abort.
    void OnAbortEnqueue() override { ++aborts; }

    State state = State::Idle;
    std::vector<MMRequest> requests;
    int aborts = 0;
};

class QueuingViewsTest : public FreshFolder {
protected:
    void SetUp() override {
        Clock::UseTestTime();
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Scenes::Add(SceneNames::Home, [] {});
        Scenes::Start(SceneNames::Home);
        LocalPlayerProfile::Instance()->SetDefaultTeam("42");
        // The client is a member of the fixture, so TearDown has to take it out of the locator
        // before it is destroyed.
        Locator<IPlayerStateClient>::Set(Ref<IPlayerStateClient>(&client));
    }
    void TearDown() override {
        Locator<IPlayerStateClient>::Set(nullptr);
        Frame::Shutdown();
        Layout::ClearCache();
        Resources::ClearFolders();
        Clock::UseDeviceTime();
    }

    void Open(const char* name = ViewNames::HomeMatchMaking, Any data = {}) {
        // The client's state must be set before this call, because the view already runs for 0.4 s
        // here and may send its request.
        view = UIManager::Instance()->Show(name, {.initData = std::move(data)});
        Run(0.4);
    }
    static void Run(double seconds = 0.05) {
        for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
    }
    void Enter(State state) {
        client.state = state;
        Run();
    }

    // Also searches inactive children, and throws with the name if nothing matches, so the test
    // fails with a clear message and never gets a null reference.
    template <class T>
    T& Find(const char* id) const {
        for (T* one : view->GetComponentsInChildren<T>(true)) {
            if (one->GetObject()->name == id) return *one;
        }
        throw std::runtime_error(id);
    }
    std::string Progress() const { return Find<Label>("currentProgressMessage").GetText(); }
    Button& Cancel() const { return Find<Button>("cancelButton"); }

    ScriptedClient client;
    Ref<BaseUIView> view;
};

TEST_F(QueuingViewsTest, ShowsEachStepOfTheSearch) {
    Open();
    ASSERT_EQ(client.requests.size(), 1u);
    EXPECT_EQ(client.requests[0].matchMode, MMRequest::MatchMode::PvP);
    // The request takes its team from the default team "42" set in SetUp, turned into a number.
    EXPECT_EQ(client.requests[0].teamID, 42);

    const struct {
        State state;
        const char* progress;
        bool canCancel;
    } steps[] = {
        {State::Requesting, "locid.mm.queuingteam", false},
        {State::PvPLobby, "locid.mm.queuingteam", false}, // not connected to the battle server yet
        {State::Requested, "locid.mm.queuingteam", true},
        {State::JoinGame, "locid.mm.opponentfound", false},
        {State::Requested, "locid.mm.queuingteam", true},
        {State::Ready, "locid.mm.opponentfound", false},
    };
    for (const auto& step : steps) {
        Enter(step.state);
        EXPECT_EQ(Progress(), step.progress) << static_cast<int>(step.state);
        EXPECT_EQ(Cancel().IsInteractable(), step.canCancel) << static_cast<int>(step.state);
        EXPECT_TRUE(view->IsActive());
    }
    // None alone doesn't end the search here, but it does once the player has cancelled, as later
    // tests show.
    Enter(State::None);
    EXPECT_TRUE(view->IsActive()) << "the connection may come back";
    Enter(State::Idle);
    EXPECT_FALSE(view->IsActive());
}

TEST_F(QueuingViewsTest, StaysOpenOnErrorsAndClosesWithItsQueue) {
    Open();
    Enter(State::Error);
    EXPECT_EQ(Progress(), "locid.mm.connecting");
    EXPECT_TRUE(view->IsActive());
    EXPECT_TRUE(Cancel().IsInteractable()) << "there is no queue any more";
    Enter(State::PvPExiting);
    EXPECT_FALSE(view->IsActive());
}

TEST_F(QueuingViewsTest, WaitsUntilMatchmakingIsReady) {
    client.state = State::None;
    Open();
    // Being connected isn't enough to ask for a match, only Idle is.
    for (const State state : {State::Connected, State::Waiting}) Enter(state);
    EXPECT_TRUE(client.requests.empty());
    EXPECT_EQ(Progress(), "locid.mm.connecting");
    Enter(State::Idle);
    EXPECT_EQ(client.requests.size(), 1u);
    EXPECT_TRUE(view->IsActive());

    view->Hide();
    client.state = State::None;
    Open();
    // Matchmaking never becomes ready this time, yet within these ten seconds the view stops
    // waiting and sends its request anyway.
    Run(10);
    EXPECT_EQ(client.requests.size(), 2u) << "matchmaking reports the reason itself";
}

TEST_F(QueuingViewsTest, CancelsASecondLaterUnlessAnOpponentIsFound) {
    Open();
    Enter(State::Requested);
    Cancel().Click();
    Cancel().Click();
    // The abort has to come between 0.8 s and 1.2 s after the click.
    Run(0.8);
    EXPECT_EQ(client.aborts, 0);
    Run(0.4);
    EXPECT_EQ(client.aborts, 1) << "a second click changes nothing";
    Enter(State::None);
    EXPECT_FALSE(view->IsActive());

    client.state = State::Idle;
    Open();
    Enter(State::Requested);
    Cancel().Click();
    // The opponent is found while the abort is still pending, which drops it. The count therefore
    // stays at the 1 from the first part.
    Enter(State::Ready);
    Run(1.2);
    EXPECT_EQ(client.aborts, 1);
    EXPECT_TRUE(view->IsActive()) << "it stays until the battle starts";

    Enter(State::Idle);
    Open();
    Enter(State::Requested);
    Cancel().Click();
    // The search ends before the abort is due. By the final check about 1.5 s have passed since
    // the click, so an abort that survived into the next search would have shown up.
    Enter(State::Idle);
    Open();
    Enter(State::Requested);
    Run(1);
    EXPECT_EQ(client.aborts, 1) << "the next search isn't cancelled";
}

TEST_F(QueuingViewsTest, EscapeLeavesAQueueOnceThePlayerHasJoined) {
    Open(ViewNames::HomeMatchMaking, MatchMakingData{{.matchMode = MMRequest::MatchMode::Coliseum}});
    ASSERT_EQ(client.state, State::Requesting);
    Hands::Press(Key::Escape);
    // The wish to leave is kept although its second has long passed, because in Requesting there
    // is nothing to abort yet. The abort then follows in the first frame of PvPLobby.
    Run(1.2);
    EXPECT_EQ(client.aborts, 0) << "there is no queue yet";
    Enter(State::PvPLobby);
    EXPECT_EQ(client.aborts, 1);
    Enter(State::None);
    EXPECT_FALSE(view->IsActive());
}

TEST_F(QueuingViewsTest, TheSearchContinuesWhileHidden) {
    Open();
    Enter(State::Requested);
    // Tapping here hides the view without cancelling the search.
    Hands::Tap({20, 20});
    ASSERT_FALSE(view->IsActive());
    Open();
    EXPECT_EQ(client.requests.size(), 1u) << "the running search is reused";
    EXPECT_EQ(Progress(), "locid.mm.queuingteam");

    Cancel().Click();
    // The view closes before the second is over, so the pending abort must not depend on the view
    // being open.
    Find<Button>("close").Click();
    Run(1.1);
    EXPECT_EQ(client.aborts, 1);
}

TEST_F(QueuingViewsTest, UntrustedServersNeedATypedToken) {
    // The player is logged in with a token of their own, so the test can tell whether the view
    // falls back on it for a server that was typed in.
    const Json login{{"userId", "0xme"}, {"gameToken", "secret"}};
    GameServerAPI::DispatchNoWait(StoreActions::RestoreData(LoginStateReducer::Name(), login.ToText()));
    Run(0.2);
    Open("Home/CustomQueuing");
    auto& status = Find<Label>("statusMessage");
    // Types a request, starts it and returns the status right after the click, before any frame
    // has run.
    const auto start = [&](const char* text) {
        Find<InputField>("inputRequest").SetText(text);
        Find<Button>("startButton").Click();
        return status.GetText();
    };
    EXPECT_EQ(start("mode = pve"), "") << "no server";
    EXPECT_EQ(start("ip = ws://127.0.0.1:1/battle"), "That server needs a gameToken of its own");
    // The same address is accepted once the text itself brings a token.
    EXPECT_EQ(start("ip = ws://127.0.0.1:1/battle\ngameToken = typed"), "Connecting...");
}

TEST(RequestTextTest, IgnoresIncompleteLines) {
    // Covers spaces and a carriage return around a value, a line with two signs, one without a
    // key, one without a value and one without a sign.
    const RequestText text(" ip = ws://a \r\nmode=pvp=pve\nmode = tower\n= x\nempty =\nno sign");
    EXPECT_EQ(text.Get("ip"), "ws://a");
    // The later line decides, and nothing of "pvp=pve" remains.
    EXPECT_EQ(text.Get("mode"), "tower");
    // A key without a value is treated like a missing one, so the default is returned.
    EXPECT_EQ(text.Get("empty", "other"), "other");
    EXPECT_EQ(text.Get("no sign", "other"), "other");
}

} // namespace
