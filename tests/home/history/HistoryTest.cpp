/*
 * Tests the battle log, which joins battles listed by the server with those recorded on this
 * device, and the view that fetches a recording by its number. The server is filled or told to
 * fail before a view is shown, and RunUntil then waits for the rows or messages to come. Some
 * tests skip the views and load the lists through the store's actions, to check what stays in the
 * client's state.
 */
#include "../../screens/SignedIn.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/EnvironmentConfig.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "models/battle/BattlePvPHistoriesData.h"
#include "models/social/FriendData.h"
#include "store/actions/FriendActions.h"
#include "store/actions/MatchActions.h"
#include "ui/loading/EntryList.h"

namespace {

class HistoryTest : public SignedIn {
protected:
    static int CountRows() { return Find("pages")->GetComponentInChildren<EntryList>()->GetItemCount(); }
    /// Closes all popups, and returns how many there were.
    static int CountPopups() {
        // Popups can lie on top of each other, so one is hidden per round. The frame lets it
        // disappear before the next search, or it would be counted twice.
        int count = 0;
        while (Find("messageText")) {
            ++count;
            UIManager::Instance()->Hide(UIManager::Instance()->GetTopView(LayerType::Sytem),
                                        LayerType::Sytem);
            Frame::Run();
        }
        return count;
    }
    /// Records a battle that Mila has won, as the client does when a battle ends. Her id is in capitals, as
    /// some servers write it.
    static void RecordWonBattle(const std::string& uuid) {
        BattleGameInfo battle;
        battle.uuid = uuid;
        battle.secondClientId = Letters::Upper(mila);
        Finish(StoreActions::InsertLocalBatteInfo(battle, 1));
    }
    bool IsAsked(const std::string& path) const {
        // Searches the server's own log, so a request counts whatever became of its response.
        return server.Ask("/practice/log").body.find(path) != std::string::npos;
    }
};

TEST_F(HistoryTest, TurnsPagesAndOffersAReplayOnce) {
    // The first battle is recorded under the test clock, which makes it an old one. The second
    // gets the present time and is newer than the server's list.
    Clock::UseTestTime();
    RecordWonBattle("long-ago");
    Clock::UseDeviceTime();
    server.Command("fill", R"({"battles": 21})");
    RecordWonBattle("just-fought");
    Show(ViewNames::BattleLog);
    // A page holds 20 of the server's 21 battles, and the battle just fought is added on top: 20 +
    // 1 = 21 rows. The next page has the remaining 21 - 20 = 1.
    ASSERT_TRUE(RunUntil([] { return CountRows() == 21; }))
        << "one page and the unlisted battle, but no old local one";
    // Long ids are cut after eight characters: "just-fought" becomes "just-fou…".
    EXPECT_EQ(TextOf("idText"), "#just-fou…");
    EXPECT_TRUE(Find("idText")->GetParent()->Find("victory")->IsActive());

    Tap("towers"); // now both lists are loaded, but only one may react to "watch"
    Tap("battles");
    Tap("watch");
    EXPECT_EQ(CountPopups(), 1);

    Tap("buttonNext");
    EXPECT_TRUE(RunUntil([] { return CountRows() == 1; }));
    // Turning back fails this time. The toast tells the player, and the single row of the second
    // page must not be cleared.
    server.Command("faults", R"({"path": "battle-histories", "do": "status"})");
    Tap("buttonPrev");
    EXPECT_TRUE(RunUntil([] { return !TextOf("Toast").empty(); }));
    EXPECT_EQ(CountRows(), 1) << "the old page stays";
}

TEST_F(HistoryTest, AMissingListCountsAsEmpty) {
    // The request succeeds, but its body is null. That has to look like an empty list, so there is
    // a message but no retry button. The fault is repeated in case the client asks more than once.
    server.Command(
        "faults", R"({"path": "battle-histories", "do": "status", "status": 200, "body": null, "times": 9})");
    Show(ViewNames::BattleLog);
    EXPECT_TRUE(RunUntil([] { return Find("message"); }));
    EXPECT_FALSE(Find("retry")) << TextOf("message");
}

TEST_F(HistoryTest, TowerBattlesAreStoredWithTheirTeams) {
    const Json team = Json::List({Json{{"index", 0}, {"owner", mila}, {"name", "Sun"}},
                                  Json{{"index", 1}, {"owner", "tower"}, {"name", "Owls"}}});
    const Json battle{{"uuid", "upstairs"}, {"pvpType", ""}, {"pveType", "tower"}, {"team", team}};
    const Json battles = Json::List({Json{{"summary", battle}, {"messages", ""}}});
    server.Command("config", Json{{"history", {{"battles", battles}}}}.ToText());
    const auto find = [] { return State().GetBattleHistories()->GetBattleHistotyState("upstairs"); };
    Finish(StoreActions::GetTowerBattlesHistory(0, 20));
    // Loading the other list must not drop the tower battle. Only a new tower list without it
    // does, as the end of the test shows.
    Finish(StoreActions::GetPvPBattlesHistory(0, 20));
    ASSERT_TRUE(find());
    // The second team is the one with index 1, here the tower's "Owls".
    EXPECT_EQ(find()->secondTeamName, "Owls");
    server.Command("config", R"({"history": {"battles": []}})");
    Finish(StoreActions::GetTowerBattlesHistory(0, 20));
    EXPECT_FALSE(find());
}

TEST_F(HistoryTest, ShowsAPlayersNewName) {
    server.Command("fill", R"({"battles": 1})");
    Show(ViewNames::BattleLog);
    ASSERT_TRUE(RunUntil([] { return Find("myTeam") && !TextOf("myTeam").empty(); }));
    // The name has to change in the row that is already shown, without loading the page again.
    SignalHub::Emit(ProfileNameChanged{mila, "Mila the Second"});
    EXPECT_EQ(TextOf("myTeam"), "Mila the Second");
}

TEST_F(HistoryTest, SendsAFriendRequestOnce) {
    server.Command("fill", R"({"battles": 1})");
    Finish(StoreActions::GetFriends(0, 20));
    // Loops over a copy, because removing a friend changes the list in the state. Without friends,
    // the opponent in the log can be offered as a new one.
    for (const FriendEntry& one : std::vector(State().GetFriends()->entries))
        Finish(StoreActions::RemoveFriend(one.clientId));
    Show(ViewNames::BattleLog);
    ASSERT_TRUE(RunUntil([] { return Find("addFriendButton"); }));
    // The response is held back so that the waiting mark can be seen. The button must be gone
    // meanwhile and stay away afterwards, or a second request could be sent.
    Break("/players/me/friends", "hold");
    Tap("addFriendButton");
    EXPECT_TRUE(Find("waiting"));
    EXPECT_FALSE(Find("addFriendButton"));
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([] { return !Find("waiting"); }));
    EXPECT_FALSE(Find("addFriendButton"));
    EXPECT_TRUE(State().GetFriends()->entries.at(0).IsSent());
}

TEST_F(HistoryTest, DoesntStartAReplayDuringASearch) {
    server.Command("fill", R"({"battles": 1})");
    // Sets the state directly, as if a search were running. The refusal comes after the player has
    // confirmed the replay.
    client->state = MatchMakingStateType::PvPLobby;
    Show(ViewNames::BattleLog);
    ASSERT_TRUE(RunUntil([] { return Find("watch"); }));
    Tap("watch");
    Tap("ok");
    EXPECT_THAT(TextOf("messageText"), testing::HasSubstr("still looking for an opponent"));
}

/// Whatever the player types, the client only downloads recordings from its own server.
TEST_F(HistoryTest, AcceptsOnlyBattleNumbersAndOurOwnLinks) {
    const struct {
        std::string typed;
        const char* asked;
    } cases[] = {{" AB-12 ", "/battle-logs/ab-12"},
                 {"https://vexo.example/?f=rpl&q=cd-34", "/battle-logs/cd-34"},
                 {server.Address() + "/content/stolen", nullptr},
                 {"../stolen", nullptr}};
    // Points the downloads at the practice server, whose log then shows which paths were asked
    // for.
    EnvironmentConfig::BattleReplayPrefix = server.Address() + "/content/battle-logs";
    Show(ViewNames::InputBattleView);
    for (const auto& [typed, asked] : cases) {
        SCOPED_TRACE(typed);
        Find("searchKeyInput")->GetComponent<InputField>()->SetText(typed);
        const std::string toast = Tap("fetch");
        EXPECT_EQ(toast, asked ? "" : "That's not a battle number.");
        if (!asked) continue;
        EXPECT_TRUE(RunUntil([&] { return Find("messageText"); })) << "the battle doesn't exist";
        EXPECT_TRUE(IsAsked(asked));
        // Also closes the popup, which would otherwise satisfy the wait in the next round.
        EXPECT_EQ(CountPopups(), 1);
    }
    EXPECT_FALSE(IsAsked("stolen"));
}

} // namespace
