/*
 * Checks the page of the small tournament and its button on the home screen against a test server.
 * The tests change the event or Mila's progress on the server, make the client load again with F5
 * or a store action, and poll the labels until the new state shows. Failures are injected as
 * server faults before the load that should meet them.
 */
#include "modes/minitournament/MiniTournamentView.h"

#include "screens/SignedIn.h"

namespace {

/// Mila has played three of her seven battles, and has won two.
class MiniTournamentViewTest : public SignedIn {
protected:
    // Only the server learns of the change, and the client shows the old values until it loads
    // again. Callers that want to change one side pass an empty object for the other.
    void Change(const Json& ofEvent, const Json& ofMila) const {
        server.Command("config", Json{{"tournaments", {{"mini", ofEvent}}},
                                      {"players", {{mila, {{"miniTournament", ofMila}}}}}}
                                     .ToText());
    }
};

TEST_F(MiniTournamentViewTest, ThePiggyIsHungryUntilAllBattlesAreFought) {
    Show(ViewNames::MiniTournament);
    EXPECT_TRUE(RunUntil([] { return TextOf("textBattles") == "3/7"; }));
    EXPECT_EQ(TextOf("textFeed"), "Feed me!");
    EXPECT_EQ(TextOf("textName"), "Beginners' cup");
    EXPECT_TRUE(Find("buttonBattle"));

    // With 7 of 7 battles fought, the text on the piggy changes and the button for fighting has to
    // go.
    Change(Json::Object(), {{"totalWins", 5}, {"totalBattles", 7}});
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return TextOf("textFeed") == "I'm full!"; }));
    EXPECT_FALSE(Find("buttonBattle"));
}

TEST_F(MiniTournamentViewTest, FightingOpensTheQueue) {
    Show(ViewNames::MiniTournament);
    EXPECT_TRUE(RunUntil([] { return Find("buttonBattle") != nullptr; }));
    Tap("buttonBattle");
    EXPECT_TRUE(Sees(ViewNames::HomeMatchMaking));
}

TEST_F(MiniTournamentViewTest, FailuresAreReportedAndKeepTheOldData) {
    Show(ViewNames::MiniTournament);
    EXPECT_TRUE(RunUntil([] { return TextOf("textBattles") == "3/7"; }));
    // The message in the body of the error has to reach the player word for word.
    server.Command("faults", R"({"path": "/user-mini-tournament", "do": "status", "status": 409,
        "body": {"_error": 409001, "message": "The piggy sleeps"}})");
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "The piggy sleeps"; }));
    EXPECT_TRUE(Scenes::Find("textBattles"));
}

/// A link may lead to another page while the tournament is loading.
TEST_F(MiniTournamentViewTest, WhatCantBeLoadedWhileFrozenIsLoadedOnReturn) {
    // The first failure hits the load that is under way while the page is frozen. With one
    // failure, the load on return succeeds and shows 3/7. With two, that load fails as well and
    // has to be reported.
    for (const int failures : {2, 1}) {
        SCOPED_TRACE(failures);
        const Json late{
            {"path", "/user-mini-tournament"}, {"do", "status"}, {"seconds", 0.2}, {"times", failures}};
        server.Command("faults", late.ToText());
        // Both views are requested back to back, without polling in between, so the settings
        // freeze the tournament before its late answer arrives.
        UIManager::Instance()->Show(ViewNames::MiniTournament);
        UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
        for (int i = 0; i < 50; ++i) MainThread::WaitForPost(0.01), Frame::Run(0.01);
        EXPECT_EQ(Seen(), ViewNames::Settings);
        UIManager::Instance()->Hide(ViewNames::Settings);
        if (failures == 1) {
            EXPECT_TRUE(RunUntil([] { return TextOf("textBattles") == "3/7"; }));
        } else {
            EXPECT_TRUE(Sees(ViewNames::CommonErrorPopup));
        }
        // The second round must start without the views of the first one.
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(MiniTournamentViewTest, EndedEventsHaveNoFightButton) {
    Change({{"endAt", "2020-01-01T00:00:00Z"}}, Json::Object());
    Show(ViewNames::MiniTournament);
    EXPECT_TRUE(RunUntil([] { return TextOf("timeLeft") == "Event ended"; }));
    EXPECT_FALSE(Find("buttonBattle"));
}

/// After a battle, the home screen may be visible before BattlesOver makes the tournament outdated.
TEST_F(MiniTournamentViewTest, TheHomeButtonUpdatesAfterABattle) {
    Show(ViewNames::HomeCentre);
    EXPECT_TRUE(RunUntil([] { return Find("miniTournament") && TextOf("textBattles") == "3/7"; }));
    Change(Json::Object(), {{"totalWins", 3}, {"totalBattles", 4}});
    // Up to here the client still shows 3/7, since only the server knows of the fourth battle.
    Finish(StoreActions::BattlesOver());
    EXPECT_TRUE(RunUntil([] { return TextOf("textBattles") == "4/7"; }));
    EXPECT_TRUE(Find("miniTournament")->Find("alert")->IsActive()) << "three wins have a reward";
}

TEST_F(MiniTournamentViewTest, TheHomeButtonDisappearsForOrdinaryAccounts) {
    Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-production.json"));
    Show(ViewNames::HomeCentre);
    // All three elements must be there before a position is measured, as one that appears later
    // could move the others.
    ASSERT_TRUE(RunUntil([] { return Find("miniTournament") && Find("passStrip") && Find("bracket"); }));
    const float place = PlaceOf(*Find("miniTournament")).y;
    EXPECT_LT(PlaceOf(*Find("bracket")).y, place);
    server.Command("config", Json{{"players", {{mila, {{"stats", {{"isWeb2Mode", true}}}}}}}}.ToText());
    // The switch on the server takes effect in the client once the player's stats have been loaded
    // again.
    Finish(StoreActions::GetPlayerStats());
    EXPECT_TRUE(RunUntil([] { return !Find("miniTournament") && !Find("passStrip"); }));
    // One more frame gives the remaining buttons the chance to move up before the position is
    // compared.
    Frame::Run();
    EXPECT_FLOAT_EQ(PlaceOf(*Find("bracket")).y, place) << "the hidden button leaves no gap";
}

} // namespace
