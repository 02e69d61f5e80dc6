/*
 * Tests the battle pass in two layers: PassLadder alone, with passes made by hand, and then the
 * pages, against a test server. PassLadder merges the free and the premium steps into rows by
 * score and derives the progress and the scroll position from them. The page tests compare claimed
 * steps and balances in the client's state with the number of requests, so that a repeated tap or
 * a lost answer can't pay twice unnoticed. Their sums start from 1250 gold and 120 gems. Server
 * changes come before the load or tap that should meet them.
 */
#include "SignedIn.h"
#include "app/Main.h"
#include "economy/pass/PassLadder.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Selectable.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/SeasonInfo.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/ViewDoor.h"
#include "ui/widgets/lists/DynamicScroller.h"

namespace {

constexpr const char* listPath = "/v1/season/user-battle-passes";
// Serves for buying the premium pass as well as for activating the free one.
constexpr const char* buyPath = "/v1/season/user-battle-pass/buy";
constexpr const char* claimPath = "/v1/season/user-battle-pass/claim-milestone";

// The index is the number of steps added so far, so it runs from 0: the scores {100, 300} give
// steps 0 and 1. Steps start unclaimed.
UserBattlePass MakePass(BattlePassType type, const std::vector<int>& scores, bool isOwned = true) {
    UserBattlePass pass{.type = type, .owned = isOwned, .cost = {}, .milestones = {}};
    for (const int score : scores)
        pass.milestones.push_back({.index = static_cast<int>(pass.milestones.size()), .score = score});
    return pass;
}

TEST(PassLadderTest, MergesBothPassesByScoreAndFindsTheProgress) {
    UserBattlePassesData passes;
    passes.items = {MakePass(BattlePassType::normal, {100, 300, 600}),
                    MakePass(BattlePassType::premium, {100, 400, 600, 900})};
    std::vector<std::string> rows;
    // A score that occurs in both passes becomes one row, as 100 and 600 do. The row for 0 belongs
    // to neither pass and is where the progress starts.
    const PassLadder ladder(passes);
    for (const PassRow& row : ladder.GetRows())
        rows.push_back(std::to_string(row.score) + (row.normal ? " free" : "") +
                       (row.premium ? " premium" : ""));
    EXPECT_THAT(rows, testing::ElementsAre("0", "100 free premium", "300 free", "400 premium",
                                           "600 free premium", "900 premium"));

    // Progress is the row reached plus the fraction of the way to the next. At 350 that is row 2
    // (300) plus 50 of 100 points, so 2.5 and "50/100"; at 899 it is 4 + 299/300. Scores below 0
    // count as 0, and from 900 on there is no next row, so the text is empty.
    struct {
        int score;
        float progress;
        const char* text;
    } const cases[] = {{-5, 0, "0/100"},  {0, 0, "0/100"},       {50, 0.5f, "50/100"},
                       {100, 1, "0/200"}, {350, 2.5f, "50/100"}, {899, 4.9967f, "299/300"},
                       {900, 5, ""},      {9000, 5, ""}};
    for (const auto& [score, progress, text] : cases) {
        SCOPED_TRACE(score);
        passes.highestScore = score;
        EXPECT_NEAR(PassLadder(passes).GetProgress(), progress, 0.001);
        EXPECT_EQ(PassLadder(passes).GetProgressText(), text);
    }
    // Without passes there is still the starting row.
    EXPECT_EQ(PassLadder(UserBattlePassesData()).GetRows().size(), 1);
}

TEST(PassLadderTest, ScrollsToTheFirstUnclaimedStep) {
    UserBattlePassesData passes;
    passes.items = {MakePass(BattlePassType::normal, {1, 2, 3}),
                    MakePass(BattlePassType::premium, {1, 2, 3}, false)};
    // The result is the row above the first unclaimed step. Step 0 sits in row 1, so with nothing
    // claimed the answer is 0; with three steps claimed it is the last row, 3. The premium steps
    // are unclaimed too but don't count, as that pass isn't owned.
    for (const int first : {0, 1, 2, 3}) {
        EXPECT_EQ(PassLadder(passes).FindRowToScrollTo(passes), first);
        if (first < 3) passes.items[0].milestones[static_cast<std::size_t>(first)].claimed = true;
    }
    // With no owned pass there is nothing to look for, so the ladder stays at the top.
    passes.items[0].owned = false;
    EXPECT_EQ(PassLadder(passes).FindRowToScrollTo(passes), 0);
}

/// Mila has reached the first four steps, with 30 gold, 100 dust, 60 gold and an artifact, and 5 gems. She
/// has 1250 gold and 120 gems. The premium pass costs 30 gems.
class BattlePassTest : public SignedIn {
protected:
    // Balance() dereferences the loaded currencies, so they must be there before a test body
    // starts.
    BattlePassTest() {
        Finish(StoreActions::GetCurrencies());
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
    }

    static void Open() {
        ViewDoor::OpenPage(ViewNames::BattlePass);
        // Expects a step that can be claimed, so tests without one open the page themselves. Taps
        // must wait until the event system runs again.
        EXPECT_TRUE(RunUntil([] { return Find("panelReady") && !EventSystem::IsPaused(); }));
        Rest();
    }
    /// Waits until the list has stopped scrolling.
    static void Rest() {
        // 60 frames of 0.02 seconds make 1.2 seconds.
        for (int i = 0; i < 60; ++i) Frame::Run(0.02);
    }
    // Gives the indexes in the order of the steps. The pass must have been loaded before.
    static std::vector<int> ClaimedOf(BattlePassType type) {
        std::vector<int> claimed;
        for (const BattlePassMilestone& step : State().GetBattlePass()->GetPass(type)->milestones) {
            if (step.claimed) claimed.push_back(step.index);
        }
        return claimed;
    }
    static int Balance(const char* id) { return static_cast<int>(State().GetCurrencies()->GetAmountInt(id)); }
    static void Close(const char* popup) {
        EXPECT_TRUE(Sees(popup));
        EXPECT_TRUE(RunUntil([&] {
            Press(Key::Escape); // ignored for the first moment
            return Seen() != popup;
        }));
    }
    void Change(const Json& world) const { server.Command("config", world.ToText()); }
};

TEST_F(BattlePassTest, RapidTapsClaimAStepOnce) {
    Open();
    // The taps repeat at a saved place, because after the first claim a new search could find the
    // panel of another step.
    const Vec2 claim = PlaceOf(*Find("panelReady"));
    for (int i = 0; i < 3; ++i) Hands::Tap(claim);
    Close(ViewNames::RewardPopup);
    EXPECT_EQ(CountRequests(claimPath), 1);
    EXPECT_THAT(ClaimedOf(BattlePassType::normal), testing::ElementsAre(0));
    // 1250 plus the 30 of the first step.
    EXPECT_EQ(Balance("gold"), 1280);
    EXPECT_FALSE(Find("buttonClaimAll")) << "three steps can be claimed one by one";
}

TEST_F(BattlePassTest, ClaimsAllStepsInTurnAndShowsThemOnce) {
    Open();
    // Four claims must take at least 4 seconds together, which shows that they go out one by one.
    const double begin = Clock::RealTime();
    Tap("buttonClaimAll");
    EXPECT_TRUE(RunUntil([] { return Seen() == ViewNames::RewardPopup; }));
    EXPECT_GE(Clock::RealTime() - begin, 4);
    Close(ViewNames::RewardPopup);
    EXPECT_EQ(CountRequests(claimPath), 4);
    EXPECT_THAT(ClaimedOf(BattlePassType::normal), testing::ElementsAre(0, 1, 2, 3));
    // 1250 + 30 + 60, from the first and the third step.
    EXPECT_EQ(Balance("gold"), 1340);
    EXPECT_FALSE(Find("panelReady"));
}

TEST_F(BattlePassTest, ClaimingStopsWhenThePlayerChanges) {
    Open();
    Tap("buttonClaimAll");
    // The player changes in the middle of the series, when one of four claims is done. The 1.5
    // seconds below are longer than the second or so between claims, so a series that went on
    // would show in the count.
    EXPECT_TRUE(RunUntil([] { return ClaimedOf(BattlePassType::normal).size() == 1; }));
    SignIn("careful@practice.test");
    const long asked = CountRequests(claimPath);
    const double end = Clock::RealTime() + 1.5;
    EXPECT_TRUE(RunUntil([&] { return Clock::RealTime() > end; }));
    EXPECT_EQ(CountRequests(claimPath), asked);
    EXPECT_EQ(Seen(), "");
}

TEST_F(BattlePassTest, ALostResponseStopsClaimingTheRest) {
    Open();
    // With "close" the claim has no effect, and the gold stays at 1250. With "cut" the server
    // books the step, so the client must end up with it claimed and 1250 + 30 = 1280 gold. "close"
    // goes first because it leaves the pass as it was.
    for (const auto& [fault, claimed] : {std::pair("close", 0), {"cut", 1}}) {
        SCOPED_TRACE(fault);
        Break(claimPath, fault);
        const long asked = CountRequests(claimPath);
        Tap("buttonClaimAll");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr("answer got lost"));
        EXPECT_EQ(CountRequests(claimPath), asked + 1);
        Tap("ok");
        const int gold = 1250 + 30 * claimed;
        EXPECT_TRUE(RunUntil([&, count = claimed] {
            return std::ssize(ClaimedOf(BattlePassType::normal)) == count && Balance("gold") == gold;
        }));
    }
}

TEST_F(BattlePassTest, ThePremiumPassIsPaidOnceAndClaimsFreeSteps) {
    Open();
    Tap("panelBuy");
    ASSERT_TRUE(Sees(ViewNames::BuyBattlePass));
    EXPECT_EQ(TextOf("priceView"), "30");
    // What remains after paying: 120 - 30.
    EXPECT_EQ(TextOf("leftView"), "90");
    Tap("inputRedeem");
    Type("  "); // blanks aren't a code
    EXPECT_EQ(TextOf("priceView"), "30");
    const Vec2 buy = PlaceOf(*Find("buttonSubmit"));
    const long asked = CountRequests(buyPath);
    for (int i = 0; i < 3; ++i) Hands::Tap(buy);
    Close(ViewNames::RewardPopup);
    EXPECT_EQ(CountRequests(buyPath), asked + 1);
    EXPECT_EQ(Seen(), ViewNames::BattlePass);
    // The price is paid once, and the 5 gems of the fourth step come in, which makes 95. The gold
    // below contains the first and the third step: 1250 + 30 + 60.
    EXPECT_EQ(Balance("gem"), 120 - 30 + 5);
    EXPECT_EQ(Balance("gold"), 1340);
    EXPECT_EQ(ClaimedOf(BattlePassType::normal).size(), 6);
    EXPECT_FALSE(Find("panelBuy"));
    EXPECT_TRUE(Find("panelReady")) << "premium steps are claimable now";
}

TEST_F(BattlePassTest, ChangedPricesAreNotPaid) {
    Show(ViewNames::BuyBattlePass);
    ASSERT_TRUE(RunUntil([] { return TextOf("priceView") == "30"; }));
    // The page still shows 30 while the server asks 40. The first tap must stop at that
    // difference, and the second accepts the price now shown: 120 - 40 = 80.
    Change(Json::Parse(R"({"season": {"passes": [
        {"type": "normal", "cost": {"id": "gem", "amount": 0}, "rewards": {}},
        {"type": "premium", "cost": {"id": "gem", "amount": 40}, "rewards": {}}]}})"));
    Tap("buttonSubmit");
    EXPECT_TRUE(RunUntil([] { return Toast() == "The price has changed. Nothing was paid."; }));
    EXPECT_TRUE(RunUntil([] { return TextOf("priceView") == "40"; }));
    EXPECT_EQ(CountRequests(buyPath), 0);
    Tap("buttonSubmit");
    EXPECT_TRUE(RunUntil([] { return Balance("gem") == 80; }));
}

TEST_F(BattlePassTest, OnlyAValidCodeReplacesThePrice) {
    // 7 gems can't pay 30, so a usable button further down must be due to a code.
    Change({{"players", {{mila, {{"currencies", {{"gem", 7}}}}}}}});
    Finish(StoreActions::GetCurrencies());
    Show(ViewNames::BuyBattlePass);
    const auto canSubmit = [] { return Find("buttonSubmit")->GetComponent<Selectable>()->IsInteractable(); };
    EXPECT_TRUE(RunUntil([] { return TextOf("priceView") == "30"; }));
    EXPECT_FALSE(canSubmit()) << "Mila has only 7 gems";
    Tap("inputRedeem");
    // The page accepts this code and lowers the price to 0, but the server refuses it, so the
    // decision lies with the server.
    Type("LAST-SIP");
    EXPECT_EQ(TextOf("priceView"), "0");
    Tap("buttonSubmit");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    EXPECT_THAT(TextOf("messageText"), testing::HasSubstr("upside down"));
    Tap("ok");
    ASSERT_TRUE(Sees(ViewNames::BuyBattlePass));
    Tap("inputRedeem");
    // One press for each character of "LAST-SIP", which brings back the price that Mila can't pay.
    for (int i = 0; i < 8; ++i) Press(Key::Backspace);
    EXPECT_FALSE(canSubmit());
    // Blanks around a code are ignored. The server sells the pass although its answer is cut off,
    // and 7 + 5 gems at the end mean that nothing was paid and the reward of the fourth step came
    // in.
    Type(" FIRST-SIP ");
    Break(buyPath, "cut");
    Tap("buttonSubmit");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); })) << "the server has sold the pass";
    EXPECT_TRUE(RunUntil([] { return Balance("gem") == 7 + 5; }));
}

TEST_F(BattlePassTest, LoadsTheNextSeasonWhenOneEnds) {
    Open();
    EXPECT_THAT(TextOf("seasonEnd"), testing::StartsWith("Season ends in"));
    constexpr int late = 3600; // the device's clock is this many seconds behind
    Main::RecordServerTime(Date::Now().Seconds() + late);
    // Three seconds from now by the server's clock: the device's time plus 3,600,000 and 3,000
    // milliseconds. A countdown by the device's clock would end an hour late.
    const Date end = {Date::Now().milliseconds + late * 1000 + 3000};
    Change({{"season", {{"season", {{"endAt", end.ToText()}}}}}});
    Finish(StoreActions::GetSeason());
    // One day after the first end. The server gets the new season before the 3 seconds are over,
    // so that the client's reload finds it. The null takes away Mila's free pass.
    const Date next = {end.milliseconds + 86'400'000};
    Change(
        {{"season", {{"season", {{"id", 5}, {"startAt", "2021-01-01T00:00:00Z"}, {"endAt", next.ToText()}}}}},
         {"players", {{mila, {{"passes", {{"normal", nullptr}}}}}}}});
    const long asked = CountRequests(listPath);
    EXPECT_TRUE(RunUntil([] { return State().GetSeason()->id == 5; }));
    EXPECT_TRUE(RunUntil([&] { return CountRequests(listPath) > asked; }));
    EXPECT_TRUE(RunUntil([] { return State().GetBattlePass()->HasClaimable(); }))
        << "the new free pass must be activated";
}

TEST_F(BattlePassTest, FindsTheFreePassAfterALostResponse) {
    Change({{"players", {{mila, {{"passes", {{"normal", nullptr}}}}}}}});
    // The server activates the pass but its answer is lost. The tap on buttonActivate must find
    // the pass without buying it again, so the count for this path stays at 1.
    Break(buyPath, "cut");
    ViewDoor::OpenPage(ViewNames::BattlePass);
    EXPECT_TRUE(RunUntil([] { return Toast().starts_with("We can't reach the server."); }));
    Tap("buttonActivate");
    EXPECT_TRUE(RunUntil([] { return Find("panelReady") != nullptr; }));
    EXPECT_EQ(CountRequests(buyPath), 1);
    EXPECT_FALSE(Find("buttonActivate"));
}

TEST_F(BattlePassTest, LongLaddersScrollToTheFirstUnclaimedStep) {
    server.Command("fill", R"({"steps": 100})");
    Json claimed = Json::List();
    // Steps 0 to 59 are claimed, which leaves step 60. The starting row shifts it by one, to row
    // 61.
    for (int i = 0; i < 60; ++i) claimed.Add(i);
    Change({{"players",
             {{mila, {{"stats", {{"ranking", {{"best", 9000}}}}}, {"passes", {{"normal", claimed}}}}}}}});
    Open();
    const auto* ladder = Find("scroller")->GetComponent<DynamicScroller>();
    EXPECT_EQ(ladder->GetCount(), 107);
    EXPECT_TRUE(ladder->GetCellView(61)) << "the first unclaimed step";
    // The scroller holds a window of fewer than 9 cells for its 107 rows.
    EXPECT_LT(ladder->GetEnd() - ladder->GetFirst(), 9);
}

TEST_F(BattlePassTest, FailedLoadsCanBeRetried) {
    Break(listPath, "status");
    // Open() would fail here, as it expects a step that can be claimed.
    ViewDoor::OpenPage(ViewNames::BattlePass);
    EXPECT_TRUE(RunUntil([] { return Find("retry") != nullptr; }));
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return Find("panelReady") != nullptr; }));
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); })) << "Mila's page must close";
}

TEST_F(BattlePassTest, TheHomeButtonShowsTheRankAndOpensThePass) {
    Finish(StoreActions::GetSeason());
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    EXPECT_TRUE(RunUntil([] {
        // The button may not exist yet, so it is checked first; the text and the pass are read
        // once it does.
        const SceneObject* pass = Find("pass");
        return pass && TextOf("tierName") == "SILVER-1" && State().GetBattlePass()->HasClaimable();
    }));
    Tap("pass");
    EXPECT_TRUE(Sees(ViewNames::BattlePass));
}

} // namespace
