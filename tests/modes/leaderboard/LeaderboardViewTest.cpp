/*
 * Drives the leaderboard screen against a test server and checks the texts and rows that a player
 * would see. The screen loads asynchronously, so the tests poll with RunUntil before they compare
 * anything. Faults sent to the server replace, delay or fail the answer to the next load, which a
 * test starts by showing the view or by pressing F5.
 */
#include "screens/SignedIn.h"

#include "engine/data/Json.h"
#include "modes/leaderboard/LeaderboardEntryView.h"
#include "ui/loading/EntryList.h"

namespace {

class LeaderboardViewTest : public SignedIn {
protected:
    /// The names on the podium, starting with the first place.
    static std::string Podium() { return TextOf("first") + ", " + TextOf("second") + ", " + TextOf("third"); }
    // The list must already be in the scene, because the result of Find is used unchecked.
    static std::size_t CountRows() {
        return Find("list")->GetComponent<EntryList>()->GetRows<LeaderboardEntryView>().size();
    }
};

TEST_F(LeaderboardViewTest, ShowsTheBestPlayersAndOnesOwnRank) {
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    Tap("tierBadge");
    ASSERT_TRUE(Sees(ViewNames::LeaderboardV2));
    EXPECT_TRUE(RunUntil([] { return Podium() == "Nora Nightcap, Otto Quill, Greta Gravel"; })) << Podium();
    EXPECT_EQ(TextOf("myRank"), "6");
    EXPECT_TRUE(RunUntil([] { return TextOf("timer").starts_with("Season ends in"); })) << TextOf("timer");
    Tap("first");
    EXPECT_TRUE(Sees(ViewNames::Profile));
}

TEST_F(LeaderboardViewTest, HandlesHugeRanksFreePlacesAndEmptyLists) {
    const auto answer = [&](const char* items) {
        const Json body{{"items", Json::Parse(items)}};
        // Status 200 with a body of its own makes this fault a successful answer with chosen
        // entries. It has to reach the server before F5 asks for the list again.
        server.Command(
            "faults", Json{{"path", "/season/leaderboard"}, {"do", "status"}, {"status", 200}, {"body", body}}
                          .ToText());
        Press(Key::F5);
    };
    Show(ViewNames::LeaderboardV2);
    RunUntil([] { return CountRows() > 0; });
    // The entries arrive in the wrong order and without names. The list has to sort them, show
    // 100000 as "99999+" and fall back to "Mystery player".
    answer(R"([{"clientID": "0xb", "rank": 100000}, {"clientID": "0xa", "rank": 99999}])");
    EXPECT_TRUE(RunUntil([] { return CountRows() == 2; }));
    EXPECT_EQ(Podium(), "Mystery player, Mystery player, ") << "the third place is free";
    EXPECT_FALSE(Find("myRank"));
    std::string ranks;
    for (const auto* row : Find("list")->GetComponent<EntryList>()->GetRows<LeaderboardEntryView>())
        ranks += row->GetComponentInChildren<Label>()->GetText() + " ";
    EXPECT_EQ(ranks, "99999 99999+ ");
    answer("[]");
    EXPECT_TRUE(RunUntil([] { return TextOf("list").starts_with("Nobody has battled"); }));
}

TEST_F(LeaderboardViewTest, FailuresAreReportedAndKeepTheOldList) {
    const Json late{{"path", "/season/leaderboard"}, {"do", "status"}, {"seconds", 0.2}};
    server.Command("faults", late.ToText());
    Show(ViewNames::LeaderboardV2);
    // Freezes the leaderboard, as a link may do.
    Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    // Frame time advances by 50 * 0.01 = 0.5 seconds, more than the delay of 0.2, so the failure
    // arrives while the leaderboard is frozen.
    for (int i = 0; i < 50; ++i) {
        MainThread::WaitForPost(0.01);
        Frame::Run(0.01);
    }
    UIManager::Instance()->Hide(ViewNames::Settings);
    ASSERT_TRUE(RunUntil([] { return Find("retry"); }));
    Tap("retry");
    ASSERT_TRUE(RunUntil([] { return CountRows() > 0; }));
    // This time the list is already filled, so the failure appears as a message and the rows have
    // to survive it.
    Break("/season/leaderboard", "status");
    Press(Key::F5);
    ASSERT_TRUE(RunUntil([] { return Find("messageText"); }));
    Tap("ok");
    EXPECT_GT(CountRows(), 0);
}

} // namespace
