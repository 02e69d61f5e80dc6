/*
 * Drives the player search view through named scene objects, with a fake state client in place of
 * the real one. The fake notes each state query and ends a watch request at once in a preset
 * state, so polling order, sorting and the error message can be checked. The single test shows the
 * view twice, and its second half relies on the players found in the first.
 */
#include "../../screens/SignedIn.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "ui/loading/EntryList.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

class DirectConnectPlayerViewTest : public SignedIn {
protected:
    struct Watcher : Client {
        bool IsPlayerInPvPBattle(const std::string& player) const override { return player == battling; }
        void CheckClientState(const std::string& player) override { asked.push_back(player); }
        void RequestWatchFriendPvP(const std::string& player) override {
            watched = player;
            state = next;
        }

        std::string battling, watched;
        std::vector<std::string> asked;
        MatchMakingStateType next = MatchMakingStateType::Error;
    };

    DirectConnectPlayerViewTest() {
        // The locator shares this object with the test, so changes to its fields reach the view at
        // once.
        Locator<IPlayerStateClient>::Set(std::shared_ptr<IPlayerStateClient>(watcher));
    }

    static void Search(const std::string& text) {
        Find("searchKeyInput")->GetComponent<InputField>()->SetText(text);
    }
    static int CountRows() { return Find("directPlayerScroller")->GetComponent<EntryList>()->GetItemCount(); }

    std::shared_ptr<Watcher> watcher = std::make_shared<Watcher>();
};

TEST_F(DirectConnectPlayerViewTest, FindsAPlayerByIdAndWatchesTheBattle) {
    const std::string greta = "0x0000000000000000000000000000000000001001";
    Show(ViewNames::DirectConnectPlayers);
    EXPECT_EQ(CountRows(), 0);
    // The first id has blanks around it and an upper-case 0X, yet must find the same player as
    // otto.
    for (const std::string& id : {" 0X" + otto.substr(2) + " ", greta}) {
        Search(id);
        EXPECT_TRUE(RunUntil([] { return CountRows() == 1; }));
    }
    UIManager::Instance()->Hide(ViewNames::DirectConnectPlayers);
    watcher->battling = greta;
    // Drops the queries of the first showing, so that the order below starts afresh.
    watcher->asked.clear();
    Show(ViewNames::DirectConnectPlayers);
    ASSERT_EQ(CountRows(), 2) << "both were saved";
    // The steps add up to 16, time for exactly two rounds over both players.
    for (int i = 0; i < 32; ++i) Frame::Run(0.5);
    EXPECT_THAT(watcher->asked, ElementsAre(otto, greta, otto, greta)) << "one after another";

    EXPECT_EQ(Tap("battling"), "Nobody is there.");
    EXPECT_EQ(watcher->watched, greta) << "players in battles come first";
    EXPECT_EQ(watcher->state, MatchMakingStateType::None) << "the error was shown";

    // This removes the first row, which is greta's because she is in a battle, so otto remains.
    Tap("addedGO");
    EXPECT_EQ(CountRows(), 1);
    Tap("idle");
    EXPECT_EQ(Find("searchKeyInput")->GetComponent<InputField>()->GetText(), otto)
        << "only this player is polled now";
    Tap("addedGO");
    EXPECT_EQ(CountRows(), 0) << "not found and added again";
}

} // namespace
