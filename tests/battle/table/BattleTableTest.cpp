/*
 * Presses the client's own buttons against a test server and checks that battles, replays and
 * watching open, react and close. The fixture signs a player in, puts the account into the store,
 * registers the battle scene and loads home, where the tests begin. From there a test alternates
 * between pressing a button by object name and waiting until the screen or the server's view shows
 * the result. Idlers join with an account's id and token, either as somebody else or as the same
 * player on a second connection.
 */
#include "../net/Idler.h"
#include "../net/OnlineTest.h"

#include "app/kit/Locator.h"
#include "battle/table/TableCard.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "content/cards/CardRegistry.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
#include "startup/NetworkStatusHelper.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "ui/framework/UIManager.h"

namespace {

/// A player who has just signed in, and presses buttons.
class BattleTableTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        // Assigned from right to left, so state and team requests get the match maker's prefix.
        // That prefix must already hold its final value here.
        EnvironmentConfig::StatePrefix = EnvironmentConfig::TeamPrefix = EnvironmentConfig::MatchMakerPrefix;
        EnvironmentConfig::BattleReplayPrefix = server.Address() + "/content/battle-logs";
        me = SignIn();
        // The login slice is filled from JSON text, so the client and the test's own requests act
        // for the same account.
        const Json login{{"userId", me.id}, {"gameToken", me.token}};
        Finish(StoreActions::RestoreData(LoginStateReducer::Name(), login.ToText()));
        Scenes::Add(SceneNames::CardBattle, [] { Layout::Get("scenes/CardBattleV2")->CreateScene(); });
        Scenes::Load(SceneNames::Home);
        ASSERT_TRUE(IsIn(SceneNames::Home));
    }

    static bool IsIn(const char* scene) {
        return LiveUntil([=] { return Scenes::GetActiveName() == scene; });
    }
    /// Once it is there and can be pressed.
    static bool Press(const char* id) {
        // Null stands for both a missing and a disabled button, so the wait covers both. The id
        // must belong to an object with a Button.
        const auto find = [=] {
            SceneObject* object = Scenes::Find(id);
            return object && object->GetComponent<Button>()->IsInteractable() ? object : nullptr;
        };
        if (!LiveUntil(find)) return false;
        // LiveUntil only reports success, so the object is looked up a second time.
        find()->GetComponent<Button>()->Click();
        return true;
    }
    static bool Leave() { return Press("leave") && IsIn(SceneNames::Home); }

    Account me;
};

TEST_F(BattleTableTest, LeadsThroughEveryKindOfBattle) {
    for (const char* way : {"chimeras", "player"}) {
        ASSERT_TRUE(Press(way));
        ASSERT_TRUE(IsIn(SceneNames::CardBattle)) << way;
        ASSERT_TRUE(Press("card(Clone)"));
        // The pick must have reached the server before the round is confirmed with "ready".
        ASSERT_TRUE(LiveUntil([&] { return ServersView()["round"]["firstPicks"].Count() == 1; }));
        ASSERT_TRUE(Press("ready"));
        ASSERT_TRUE(LiveUntil([&] { return ServersView()["rounds"].Integer() == 2; }));
        server.Command("battle", R"({"do": "end", "winner": 0})");
        EXPECT_TRUE(LiveUntil([] { return Scenes::Find("reward(Clone)"); })) << way;
        ASSERT_TRUE(Leave());
    }
    ASSERT_TRUE(Press("replay"));
    ASSERT_TRUE(IsIn(SceneNames::CardBattle));
    ASSERT_TRUE(Leave());

    const Account other = SignIn("0b22");
    TakeTicket(other, "pvp");
    // There must be a running battle before "watch" is pressed, so another account starts one
    // first.
    const Idler player(Address(), other.id, other.token);
    ASSERT_TRUE(LiveUntil([&] { return player.GetRound() == 1; }));
    const auto getState = [&] { return Ask(me, "/players/me/states")["state"].Text(); };
    ASSERT_TRUE(Press("watch"));
    ASSERT_TRUE(IsIn(SceneNames::CardBattle));
    EXPECT_EQ(getState(), "viewing");
    ASSERT_TRUE(Leave());
    // Leaving takes a while to reach the server, so this state is polled, unlike "viewing" above.
    EXPECT_TRUE(LiveUntil([&] { return getState() == "idle"; }));
}

TEST_F(BattleTableTest, ABattleGoesOnWhereItsPlayerIs) {
    NetworkStatusHelper::TouchInstance();
    // The battle is started outside the client, so the button has to lead into it rather than to a
    // new one.
    TakeTicket(me, "pvp");
    const Idler here(Address(), me.id, me.token);
    ASSERT_TRUE(LiveUntil([&] { return here.GetRound() == 1; }));
    ASSERT_TRUE(Press("player"));
    ASSERT_TRUE(IsIn(SceneNames::CardBattle));
    ASSERT_TRUE(Press("card(Clone)")) << "the same battle";
    EXPECT_TRUE(LiveUntil([&] { return ServersView()["round"]["firstPicks"].Count() == 1; }));

    const Idler there(Address(), me.id, me.token);
    EXPECT_TRUE(LiveUntil([] {
        const BaseUIView* view = UIManager::Instance()->GetCurrentView();
        return view && view->GetViewProperty().Name == ViewNames::CommonConfirmPopup;
    })) << "the player is told that he is elsewhere now";
}

TEST_F(BattleTableTest, AReplayShowsNoCardsOfTheLastBattle) {
    auto* cards = Locator<CardRegistry>::Instance();
    // Stands for a card left over from an earlier battle; opening the replay has to clear it.
    cards->RegisterCard(1, "281", "9999");
    ASSERT_TRUE(Press("replay"));
    ASSERT_TRUE(IsIn(SceneNames::CardBattle));
    EXPECT_EQ(cards->GetByUniqueId("9999"), nullptr);
}

TEST_F(BattleTableTest, AServerThatFallsSilentOnTheWayIsTriedAgain) {
    ASSERT_TRUE(Press("player"));
    // The silence has to hit an open connection, so the test waits for one first.
    ASSERT_TRUE(LiveUntil([] { return !Connector().IsTerminated(); })) << "there is a line";
    server.FallSilent();
    const auto isWaiting = [] { return !UIManager::Instance()->GetTopView(LayerType::Loading).empty(); };
    ASSERT_TRUE(isWaiting());
    ASSERT_TRUE(RunUntil([&] {
        // Each try advances the game by a whole second, so the timeout passes in about thirty
        // tries.
        Frame::Run(1);
        return !isWaiting();
    })) << "after half a minute";
    server.GoOn();
    ASSERT_TRUE(Press("player"));
    EXPECT_TRUE(IsIn(SceneNames::CardBattle));
}

} // namespace
