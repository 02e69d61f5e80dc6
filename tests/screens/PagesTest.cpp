/*
 * Opens pages against a practice server whose answers are sparse or held back, and checks that
 * they load without an error message. The two page lists feed both the parameterized test, which
 * pairs them with players, and the two loops, which visit the pages one after another. Each loop
 * holds the answers before it opens a page and releases them once the view is closed or frozen.
 * Views are hidden at the end of a round, because the next round judges what is in front.
 */
#include "SignedIn.h"
#include "ui/widgets/motion/LoadingCircle.h"

namespace {

constexpr const char* pages[] = {
    ViewNames::HomeCentre,        ViewNames::MyTeams,       ViewNames::MyVexos,
    ViewNames::Inventory,         ViewNames::Shop,          ViewNames::BattlePass,
    ViewNames::QuestHub,          ViewNames::MailBox,       ViewNames::BattleLog,
    ViewNames::Friends,           ViewNames::BlockList,     ViewNames::GuildSearch,
    ViewNames::TournamentHub,     ViewNames::TowerHub,      ViewNames::Coliseum,
    ViewNames::MiniTournament,    ViewNames::LeaderboardV2, ViewNames::WheelPopup,
    ViewNames::HomePvELobby,      ViewNames::LotteryPopup,  ViewNames::ChooseYourClass,
    ViewNames::CurrencyDetailView};
/// Pages for players who are in a guild.
constexpr const char* guildPages[] = {ViewNames::Guild, ViewNames::GuildVault, ViewNames::GuildDonation,
                                      ViewNames::GuildChat};

constexpr const char *mila = "player@practice.test", *newcomer = "newcomer@practice.test";

using Visit = std::tuple<const char*, const char*>; ///< player and page

class PagesTest : public SignedIn {
protected:
    // Also returns false when there is no current view. The end of this wait therefore doesn't
    // prove that the page is open, which is why the test compares Seen() afterwards.
    static bool IsWaiting() {
        const BaseUIView* page = UIManager::Instance()->GetCurrentView();
        return page && !page->GetComponentsInChildren<LoadingCircle>(false).empty();
    }
};

/// The server sends as little as possible: null for an empty list or a missing record. Most of a newcomer's
/// lists are empty.
class LeanServerTest : public PagesTest, public testing::WithParamInterface<Visit> {};

TEST_P(LeanServerTest, PagesShowNoErrors) {
    const auto& [player, page] = GetParam();
    SignIn(player);
    Profile().SetDefaultTeam(""); // the stored one belongs to another player
    // Comes after the sign-in, so that the sparse answers start with the page.
    Break("/v1/", "lean", 1000);
    Show(page);
    EXPECT_TRUE(RunUntil([] { return !IsWaiting(); }));
    EXPECT_EQ(Seen(), page) << TextOf("messageText");
    EXPECT_FALSE(Find("retry")) << TextOf("message");
}

// Test names can't contain a slash, so this keeps what follows the first one: "a/b" becomes "b".
// Without a slash, npos + 1 wraps to 0 and the whole name stays.
std::string NameOf(const testing::TestParamInfo<Visit>& one) {
    const std::string page = std::get<1>(one.param);
    return page.substr(page.find('/') + 1);
}

INSTANTIATE_TEST_SUITE_P(Newcomer, LeanServerTest,
                         testing::Combine(testing::Values(newcomer), testing::ValuesIn(pages)), &NameOf);
// Visits the same pages as the suite above. NameOf leaves out the player, so the prefix is what
// keeps the test names apart.
INSTANTIATE_TEST_SUITE_P(Mila, LeanServerTest,
                         testing::Combine(testing::Values(mila), testing::ValuesIn(pages)), &NameOf);
INSTANTIATE_TEST_SUITE_P(Member, LeanServerTest,
                         testing::Combine(testing::Values(mila), testing::ValuesIn(guildPages)), &NameOf);

TEST_F(PagesTest, CanCloseBeforeResponsesArrive) {
    std::vector<const char*> all(std::begin(pages), std::end(pages));
    all.insert(all.end(), std::begin(guildPages), std::end(guildPages));
    for (const char* page : all) {
        SCOPED_TRACE(page);
        Break("/v1/", "hold", 1000);
        BaseUIView* view = UIManager::Instance()->Show(page);
        ASSERT_TRUE(view);
        for (int i = 0; i < 3; ++i) Frame::Run(0.02);
        view->HideAndDestroy();
        server.Command("release", "{}");
        // Nothing signals that a late answer was ignored, so a fixed number of frames gives it
        // time to cause trouble.
        for (int i = 0; i < 30; ++i) {
            Frame::Run(0.02);
            MainThread::WaitForPost(0.002);
        }
        EXPECT_EQ(Seen(), "") << TextOf("messageText");
        UIManager::Instance()->HideAll(true);
    }
}

/// Opens each page, and freezes it with another one while it is loading.
TEST_F(PagesTest, ShowEverythingAfterBeingFrozen) {
    /// Returns all texts of the front view, without digits, since some of them are times.
    const auto read = [] {
        for (int i = 0; i < 50; ++i) {
            Frame::Run(0.03);
            MainThread::WaitForPost(0.003);
        }
        std::string all;
        for (const Label* label : UIManager::Instance()->GetCurrentView()->GetComponentsInChildren<Label>())
            all += label->GetObject()->name + ": " + label->GetText() + "\n";
        std::erase_if(all, [](char letter) { return letter >= '0' && letter <= '9'; });
        return all;
    };
    std::vector<const char*> all(std::begin(pages), std::end(pages));
    all.insert(all.end(), std::begin(guildPages), std::end(guildPages));
    for (const char* page : all) {
        SCOPED_TRACE(page);
        Break("/v1/", "hold", 1000);
        ASSERT_TRUE(UIManager::Instance()->Show(page));
        Frame::Run(0.02);
        UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
        server.Command("release", "{}");
        read();
        UIManager::Instance()->Hide(ViewNames::Settings);
        EXPECT_EQ(Seen(), page);
        const std::string back = read();
        UIManager::Instance()->HideAll(true);
        UIManager::Instance()->Show(page);
        // The page opened afresh supplies the expected text, after as many frames as the frozen
        // one had.
        EXPECT_EQ(back, read());
        UIManager::Instance()->HideAll(true);
    }
}

} // namespace
