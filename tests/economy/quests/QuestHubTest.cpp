/*
 * Tests the quest page against a test server: choosing and claiming quests, premium rewards,
 * codes, and the reload at midnight. Tests pick rows by their description, claim through the
 * buttons, and read the rewards from the popup, which TakeRewards() also closes so that the page
 * can be used again. Claimed flags, gold and request counts then show whether the client and the
 * server agree. Time is steered through Main::RecordServerTime, and server changes are made before
 * the step that should meet them.
 */
#include "SignedIn.h"
#include "app/Main.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Selectable.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/QuestsData.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/ViewDoor.h"

namespace {

constexpr const char* listPath = "/v1/user-quests";
constexpr const char* claimPath = "/v1/user-quests/claim";

/// Mila hasn't finished any daily quests. In the category "journey", she can claim three: for gold and an
/// artifact, for a gear, and for tickets.
class QuestHubTest : public SignedIn {
protected:
    QuestHubTest() {
        Finish(StoreActions::GetCurrencies());
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
    }

    // Waits for the event system as well as for the view, because taps follow at once.
    static void Open(const std::string& category = "journey") {
        Show(ViewNames::QuestHub, {.initData = category});
        EXPECT_TRUE(RunUntil([] { return Find("detailView") && !EventSystem::IsPaused(); }));
    }
    // Looks the quest up afresh at each call, so polling sees a reloaded list. The quest must
    // exist, as the result of Find isn't checked.
    static const QuestItem& Get(int configID) { return *State().GetQuests()->Find(configID); }
    // Gives "" for a hidden label, so a part that isn't shown can be compared like other texts.
    // The label itself must exist.
    static std::string TextIn(SceneObject* object, const char* part) {
        const auto* label = UIHelper::SafeFindComponent<Label>(object, part);
        return label->GetObject()->IsActiveInTree() ? label->GetText() : "";
    }
    /// A text in the details of the selected quest.
    static std::string Chosen(const char* part) { return TextIn(Find("detailView"), part); }
    /// Finds a row of the list by its description.
    static SceneObject* FindLine(const std::string& description) {
        // The row is the parent of the label with this text. Without a match the result is null,
        // which Choose() would dereference, so its description must be in the list.
        SceneObject* line = nullptr;
        Find("subCategoryViews")->Walk(false, [&](SceneObject& one) {
            const auto* label = one.GetComponent<Label>();
            if (label && label->GetText() == description) line = one.GetParent();
            return line != nullptr;
        });
        return line;
    }
    // Waits on both sides of the tap: first until input is accepted, then until the details show
    // the chosen quest, so that a following claim is for the right one.
    static void Choose(const std::string& description) {
        EXPECT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
        Hands::Tap(PlaceOf(*FindLine(description)));
        EXPECT_TRUE(RunUntil([&] { return Chosen("textDesc") == description; }));
    }
    /// Returns the texts of the reward popup and closes it.
    static std::vector<std::string> TakeRewards() {
        std::vector<std::string> rewards;
        EXPECT_TRUE(Sees(ViewNames::RewardPopup));
        // Inactive tiles are skipped. A reward reads as amount and name, such as "+80 Gold".
        for (SceneObject* tile : Find("entries")->GetChildren()) {
            if (tile->IsActiveInTree())
                rewards.push_back(TextIn(tile, "amountText") + " " + TextIn(tile, "nameText"));
        }
        // Closing comes after the texts are read, and ends when the quest page is on top again.
        EXPECT_TRUE(RunUntil([] {
            Press(Key::Escape); // ignored for the first moment
            return Seen() == ViewNames::QuestHub;
        }));
        return rewards;
    }
    void Change(const Json& ofMila) const {
        server.Command("config", Json{{"players", {{mila, ofMila}}}}.ToText());
    }
    // With the default target of 1000 wins the quest stays unfinished for Mila, while a target of
    // 1 makes it claimable. Its rewards are empty, so claiming it gives nothing.
    static Json Quest(int id, const char* subCategory, const char* timeCycle, int target = 1000) {
        return {{"configID", id},         {"category", "trial"},     {"subCategory", subCategory},
                {"timeCycle", timeCycle}, {"description", "Wait"},   {"targetProgress", target},
                {"counts", "wins"},       {"rewards", Json::List()}, {"premiumRewards", Json::List()}};
    }
};

TEST_F(QuestHubTest, RapidTapsClaimOnceAndShowTheReward) {
    Open();
    Choose("Open 3 chests and find a shoe");
    // Both places are saved first, since buttonClaim disappears after the claim. Of the six
    // alternating taps just the first may act: quest 15 is claimed and quest 12 isn't, so "claim
    // all" didn't get through.
    const Vec2 one = PlaceOf(*Find("buttonClaim")), all = PlaceOf(*Find("buttonClaimAll"));
    for (int i = 0; i < 3; ++i) {
        Hands::Tap(one);
        Hands::Tap(all);
    }
    EXPECT_THAT(TakeRewards(), testing::UnorderedElementsAre("+1 Squeaky Shoes"));
    EXPECT_EQ(CountRequests(claimPath), 1);
    EXPECT_TRUE(Get(15).isClaimed);
    EXPECT_FALSE(Get(12).isClaimed);
    EXPECT_FALSE(Find("buttonClaim"));
    EXPECT_TRUE(Find("objClaimed"));
    EXPECT_EQ(Chosen("textDesc"), "Open 3 chests and find a shoe");
}

TEST_F(QuestHubTest, ClaimsAllAndLaterThePremiumRewards) {
    Open();
    Tap("buttonClaimAll");
    EXPECT_THAT(TakeRewards(),
                testing::UnorderedElementsAre("+80 Gold", "+1 Plant", "+1 Squeaky Shoes", "+2 Ticket"));
    // 1250 + 80.
    EXPECT_EQ(State().GetCurrencies()->GetAmountInt("gold"), 1330);
    EXPECT_FALSE(Find("buttonClaimAll")->GetComponent<Selectable>()->IsInteractable());

    // Gives Mila the premium pass with nothing claimed from it. The quests claimed above then have
    // a second set of rewards, tracked by isPremiumClaimed, and the same button collects them.
    Change({{"passes", {{"premium", Json::List()}}}});
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return State().GetQuests()->isPremiumActivated; }));
    Tap("buttonClaimAll");
    EXPECT_THAT(TakeRewards(), testing::UnorderedElementsAre("+5 Gems", "+10 ZLT", "+1 Extra spin"));
    EXPECT_TRUE(Get(12).isPremiumClaimed);
    // The claim must not reset the flag that the reload has set.
    EXPECT_TRUE(State().GetQuests()->isPremiumActivated);
}

TEST_F(QuestHubTest, ReportsTheOutcomeOfAFailedClaim) {
    const auto claimInVain = [](const char* says) {
        Tap("buttonClaim");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
        EXPECT_TRUE(Sees(ViewNames::QuestHub));
    };
    Open();
    Choose("Win 10 battles");
    // With "close" the quest stays unclaimed, and the gold must not be 1330. With "cut" the server
    // books the claim, so both must change: 1250 + 80 = 1330. "close" goes first because after
    // "cut" this quest can't be claimed again.
    for (const auto& [fault, isClaimed] : {std::pair("close", false), {"cut", true}}) {
        SCOPED_TRACE(fault);
        Break(claimPath, fault);
        claimInVain("answer got lost");
        EXPECT_TRUE(RunUntil([&] {
            const bool isPaid = State().GetCurrencies()->GetAmountInt("gold") == 1330;
            return Get(12).isClaimed == isClaimed && isPaid == isClaimed;
        }));
    }

    Choose("Open 3 chests and find a shoe");
    Json claimed = Json::List();
    for (const int id : {12, 13, 15}) claimed.Add(id);
    // The client still offers the button for the selected quest, as it hasn't heard of this. The
    // refusal must make it catch up and drop the button.
    Change({{"quests", claimed}}); // claimed on another device
    claimInVain("nothing for you now");
    EXPECT_TRUE(RunUntil([] { return !Find("buttonClaim"); }));
}

TEST_F(QuestHubTest, ACodeActivatesTheMysticQuests) {
    Open("nowhere");
    EXPECT_EQ(Chosen("textDesc"), "Say good morning to your Vexos")
        << "an unknown category opens the first tab";
    const auto say = [](const char* word) {
        Tap("buttonMystic");
        // Typing waits until the event system runs again after the tap.
        EXPECT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
        Type(word);
        Press(Key::Return);
    };
    say("moo");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_FALSE(Find("web3_collectible"));
    say("OWL-OCLOCK");
    EXPECT_TRUE(RunUntil([] { return Toast() == "Done!"; }));
    // The new tab appears and the button that asks for the code goes away.
    EXPECT_TRUE(RunUntil([] { return Find("web3_collectible") && !Find("buttonMystic"); }));
    Tap("web3_collectible");
    EXPECT_EQ(Chosen("textDesc"), "Spin the wheel while an owl is watching");
    Tap("buttonClaim");
    EXPECT_THAT(TakeRewards(), testing::ElementsAre("+30 ZLT"));
}

TEST_F(QuestHubTest, LoadsNewQuestsAtMidnight) {
    // Completes the daily quest, so that it can be claimed.
    Finish(StoreActions::Quest_CheckIn());
    Open("daily");
    Tap("buttonClaim");
    EXPECT_THAT(TakeRewards(), testing::UnorderedElementsAre("+10 Gold"));
    Change({{"today", {{"day", 0}}}}); // a new day begins on the server
    const long asked = CountRequests(listPath);
    const Date midnight = Date::FromSeconds(Main::ServerUnixTimeS()).NextDay();
    // Starts one second before midnight, so the game passes the boundary by itself. The server's
    // day has already changed, or the reload would bring the claimed quest back.
    Main::RecordServerTime(midnight.Seconds() - 1);
    EXPECT_TRUE(RunUntil([] { return !Get(1).isClaimed; }));
    EXPECT_TRUE(RunUntil([] { return Chosen("textProgress") == "0/1"; }));
    // One reload must do; repeated ones after midnight would show here.
    EXPECT_EQ(CountRequests(listPath), asked + 1);
}

TEST_F(QuestHubTest, MidnightWaitsForAPendingClaim) {
    Finish(StoreActions::Quest_CheckIn());
    Open("daily");
    const long asked = CountRequests(listPath);
    // Keeps the claim unanswered while the clock jumps to midnight. The reload has to wait for
    // that answer.
    Break(claimPath, "hold");
    Tap("buttonClaim");
    Main::RecordServerTime(Date::FromSeconds(Main::ServerUnixTimeS()).NextDay().Seconds());
    // Leaves 0.4 seconds in which an early reload would show in the count.
    const double later = Clock::RealTime() + 0.4;
    RunUntil([&] { return Clock::RealTime() > later; });
    EXPECT_EQ(CountRequests(listPath), asked);
    server.Command("release", "{}");
    EXPECT_THAT(TakeRewards(), testing::UnorderedElementsAre("+10 Gold"));
    // Two requests must follow the release, so the postponed reload isn't dropped.
    EXPECT_TRUE(RunUntil([&] { return CountRequests(listPath) == asked + 2; }));
}

TEST_F(QuestHubTest, GroupsShowTheirResetAndFinishedOnesComeLast) {
    Json quests = Json::List();
    // Comes first in the data but last on the page, because it is finished and claimed. A lifetime
    // quest has no reset, hence the empty text at the end.
    quests.Add(Quest(1, "done", "lifetime", 1));
    // The title is made from this name: "web_friends" becomes "Web Friends".
    quests.Add(Quest(2, "web_friends", "daily"));
    quests.Add(Quest(3, "battles", "weekly"));
    quests.Add(Quest(4, "moons", "monthly"));
    server.Command("config", Json{{"economy", {{"quests", quests}}}}.ToText());
    Open("trial");
    Tap("buttonClaim");
    EXPECT_TRUE(TakeRewards().empty());

    // Resets fall at midnight UTC, weeks begin on Sunday, and the two largest units are shown,
    // rounded down. On 2021-01-31 at 10:00:10 the day and the month end in 13:59:50, so "13h 59m",
    // and the week ends on February 7, in "6d 13h". The second case crosses a new year, and the
    // third has a week that ends the next day.
    struct {
        const char* now;
        const char* daily;
        const char* weekly;
        const char* monthly;
    } const cases[] = {{"2021-01-31T10:00:10Z", "13h 59m", "6d 13h", "13h 59m"}, // a Sunday
                       {"2020-12-31T10:00:10Z", "13h 59m", "2d 13h", "13h 59m"},
                       {"2021-03-06T00:00:10Z", "23h 59m", "23h 59m", "25d 23h"}};
    for (const auto& [now, daily, weekly, monthly] : cases) {
        SCOPED_TRACE(now);
        // The page is closed before the clock moves, so that Open() shows it anew at the new time.
        UIManager::Instance()->HideAll(LayerType::Panel);
        Main::RecordServerTime(Date::Parse(now)->Seconds());
        Open("trial");
        std::vector<std::string> titles, resets;
        for (SceneObject* block : Find("subCategoryViews")->GetChildren()) {
            titles.push_back(TextIn(block, "textTitle"));
            resets.push_back(TextIn(block, "textResetTime"));
        }
        EXPECT_THAT(titles, testing::ElementsAre("Web Friends", "Battles", "Moons", "Done"));
        EXPECT_THAT(resets, testing::ElementsAre(std::string("Daily: Reset in ") + daily,
                                                 std::string("Weekly: Reset in ") + weekly,
                                                 std::string("Monthly: Reset in ") + monthly, ""));
    }
}

TEST_F(QuestHubTest, ClosesIfLoadingFailsOrThePlayerChanges) {
    Break(listPath, "status");
    // Open() would wait for details that can't appear after a failed load.
    Show(ViewNames::QuestHub);
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_EQ(TextOf("messageText"), "Failed to load data");
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));

    Open();
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); }));
    Open("");
    EXPECT_EQ(Chosen("textDesc"), "Say good morning to your Vexos");
}

TEST_F(QuestHubTest, TheHomeButtonCountsClaimableQuests) {
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    // A hidden alert gives "", which matches no number, so the wait goes on until the count is
    // visible.
    const auto counts = [](const char* number) { return TextIn(Find("quests"), "alert/Text") == number; };
    EXPECT_TRUE(RunUntil([&] { return counts("3"); }));
    // The count must follow a change made outside the quest page: 3 + 1 = 4.
    Finish(StoreActions::SpinWheel(""));
    EXPECT_TRUE(RunUntil([&] { return counts("4"); })) << "spinning completes a quest";
    Tap("quests");
    EXPECT_TRUE(Sees(ViewNames::QuestHub));
    EXPECT_TRUE(ViewDoor::Open("Home/HomeQuests")) << "servers use this name in links";
}

} // namespace
