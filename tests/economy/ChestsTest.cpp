/*
 * Plays a signed-in player who opens chests, buys boosters and confirms prices on the real
 * screens, while a test server supplies the data and the failures. The fixture's helpers change
 * the server's data or read the client's store, and the two differ until the client loads again. A
 * typical test prepares the server, loads the chests, shows the home screen, taps through the
 * popups and then compares texts, store and number of requests. Those numbers matter as much as
 * the texts: a repeated tap or a lost answer mustn't open or pay twice. The last tests cover the
 * shop confirmation, the reward comparison and the popup queue without a chest.
 */
#include "SignedIn.h"
#include "models/economy/ChestListData.h"
#include "models/economy/CurrencyData.h"
#include "store/actions/RewardActions.h"
#include "store/slices/ArtifactsStateReducer.h"
#include "ui/goods/RewardChangeMonitor.h"
#include "ui/goods/ShopConfirmData.h"

#include <fmt/format.h>

namespace {

constexpr const char* openPath = "/v1/players/me/chests/open";
constexpr const char* buyPath = "/v1/user-booster/buy";

/// Mila has a copper chest that is ready, and a silver one that takes another day.
class ChestsTest : public SignedIn {
protected:
    // Loads the chests before the screen is shown, so the slots have data when a test taps them.
    // Balances aren't requested here; tests that need a known old balance load it themselves.
    void GoHome() {
        Finish(StoreActions::GetChests());
        Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    }
    /// A list of one chest, which is ready in this many seconds.
    static Json MakeChests(int seconds) {
        // Only locked_until follows the argument: 3 gives a chest that becomes ready during the
        // test, 3600 one that stays locked throughout. The lockTime text remains 3h in both cases.
        const Json chest{{"index", 0},
                         {"chestType", "gold-chest"},
                         {"chestId", 3},
                         {"lockTime", "3h"},
                         {"locked_until", Date::FromSeconds(Date::Now().Seconds() + seconds).ToText()}};
        return Json::List({chest});
    }
    /// Gives Mila a single chest, which is ready in this many seconds.
    void GiveChest(int seconds) {
        // This changes the server alone. The client keeps its old chests until the next GetChests,
        // so call this before GoHome or load again afterwards.
        server.Command("config", Json{{"players", {{mila, {{"chests", MakeChests(seconds)}}}}}}.ToText());
    }
    static int Balance(const char* currency) { return State().GetCurrencies()->GetAmountInt(currency); }
    // The index counts from 0 while the scene names count from 1, so index 0 belongs to chest1 and
    // index 1 to chest2. An opened chest leaves its slot empty, which reads as false.
    static bool IsFull(int index) { return State().GetChests()->Get(index, ChestType::gold); }
    /// Whether this layer of a chest slot on the home screen is visible.
    static bool Sees(const char* slot, const char* layer) {
        // Builds a path such as "chest1/timeLayer". A missing layer counts as hidden, so a
        // misspelt name would satisfy a negative check.
        const SceneObject* found = Find(std::string(slot) + "/" + layer);
        return found && found->IsActiveInTree();
    }
    using SignedIn::Sees;
};

TEST_F(ChestsTest, OpensOnceAndShowsTheRewards) {
    // Mila already has the free battle pass, or the home screen would activate it and load the balances.
    server.Command("config", Json{{"players", {{mila, {{"passes", {{"normal", Json::List()}}}}}}}}.ToText());
    GoHome();
    Tap("chest1");
    ASSERT_TRUE(Sees(ViewNames::ChestInfo));
    EXPECT_EQ(TextOf("title"), "Copper Chest");
    // The balances aren't loaded yet. If they were taken as 0, the popup would show the whole
    // new balance as won.
    ASSERT_FALSE(State().GetCurrencies()->updatedAt.IsSet());
    // The place is remembered because the button may be gone after the first tap. The later taps
    // then land on whatever is there, as those of an impatient player would.
    const Vec2 button = PlaceOf(*Find("buttonClaim"));
    RunUntil([] { return !EventSystem::IsPaused(); });
    for (int i = 0; i < 5; ++i) Hands::Tap(button);
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    // Five taps, one request: the taps after the first mustn't open the chest again.
    EXPECT_EQ(CountRequests(openPath), 1);
    EXPECT_FALSE(IsFull(0));
    // The player starts with 1,250 gold, so the popup has to show the difference. If the balance
    // ended at 1,300, for example, the text would be "+50" and not "+1300".
    EXPECT_EQ(TextOf("amountText"), "+" + std::to_string(Balance("gold") - 1250));
    EXPECT_EQ(TextOf("nameText"), "Gold");
    EXPECT_FALSE(Find("RewardTile(Clone)"));
}

TEST_F(ChestsTest, BecomesReadyWhileThePlayerWatches) {
    GiveChest(3);
    GoHome();
    // Has to be checked within the three seconds that the chest stays locked, so nothing slow
    // should be put before it.
    EXPECT_TRUE(Sees("chest1", "timeLayer"));
    Tap("chest1");
    ASSERT_TRUE(Sees(ViewNames::ChestInfo));
    EXPECT_FALSE(Find("buttonClaim"));
    // The popup stays open during the wait, so the button has to appear by itself when the time is
    // up, without another tap.
    EXPECT_TRUE(RunUntil([] { return Find("buttonClaim"); }));
    Press(Key::Escape);
    EXPECT_TRUE(RunUntil([] { return Sees("chest1", "unlockedLayer"); }));
    // When the time is up, the client reloads the chests once.
    EXPECT_TRUE(RunUntil([] { return State().GetChests()->Get(0, ChestType::gold)->canOpen; }));
    // One request comes from GoHome and one from the reload at the end of the countdown. A third
    // would mean that the client keeps asking while the chest is ready.
    EXPECT_EQ(CountRequests("/v1/players/" + mila + "/chests"), 2);

    GiveChest(3600);
    Finish(StoreActions::GetChests());
    EXPECT_TRUE(RunUntil([] { return Sees("chest1", "timeLayer"); }));
    Json chests = MakeChests(3600);
    // Makes the answer contradict itself: the chest can be opened although its locked_until is an
    // hour away. The slot must follow canOpen and not its own calculation from the time.
    chests.EditItems().front().Set("canOpen", true);
    Reply("/chests", Json{{"items", chests}}.ToText());
    Finish(StoreActions::GetChests());
    EXPECT_TRUE(RunUntil([] { return Sees("chest1", "unlockedLayer"); })) << "the server decides";
}

TEST_F(ChestsTest, ReportsTheOutcomeOfAFailedOpening) {
    struct {
        const char* fault;
        const char* says;
        // Tells whether the server carried out the request. With "close" and "cut" the player
        // reads the same message, but after "cut" the chest has been opened and the rewards exist.
        bool isOpened;
    } const cases[] = {{"status", "Too heavy.", false},
                       {"close", "answer got lost", false},
                       {"cut", "answer got lost", true}};
    GoHome();
    // The order of the cases matters. The first two leave the chest full for the next round, while
    // "cut" empties it and therefore has to come last.
    for (const auto& [fault, says, isOpened] : cases) {
        SCOPED_TRACE(fault);
        Tap("chest1");
        ASSERT_TRUE(Sees(ViewNames::ChestInfo));
        // Set after the popup has opened, so the fault is in place just before the claim. The
        // error text in the body is expected on screen for "status" alone, as the other two faults
        // deliver no usable answer.
        server.Command("faults", Json{{"path", openPath},
                                      {"do", fault},
                                      {"status", 409},
                                      {"body", {{"_error", 409270}, {"_errorMessage", "Too heavy."}}}}
                                     .ToText());
        Tap("buttonClaim");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
        // Closing the error shows what really happened: the rewards if the chest turned out to be
        // opened, otherwise the chest again so that the player can retry.
        EXPECT_TRUE(Sees(isOpened ? ViewNames::RewardPopup : ViewNames::ChestInfo));
        EXPECT_EQ(IsFull(0), !isOpened);
        if (!isOpened) Tap("close");
    }
    EXPECT_GT(Balance("gold"), 1250);
}

TEST_F(ChestsTest, ShowsTheRewardsDespiteAnIncompleteResponse) {
    GoHome();
    // The answer to the opening lacks details here, so the reward must be worked out from the
    // balances before and after it.
    Break(openPath, "lean");
    Tap("chest1");
    Tap("buttonClaim");
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    EXPECT_EQ(TextOf("nameText"), "Gold");
    EXPECT_EQ(TextOf("amountText"), "+" + std::to_string(Balance("gold") - 1250));
    EXPECT_FALSE(IsFull(0));
}

TEST_F(ChestsTest, ShowsTheRewardsOnceTheyCanBeLoaded) {
    GoHome();
    // The old balance has to be known before the opening. Afterwards /currencies fails once, and
    // without this earlier value there would be nothing to subtract from the new one.
    Finish(StoreActions::GetCurrencies());
    Break(openPath, "lean");
    Break("/currencies", "status");
    Tap("chest1");
    // The first tap opens the chest, but neither the answer nor the failed reload tells the
    // result. The second tap loads the balances again instead of opening again, which is why one
    // opening request is expected below.
    for (const char* says : {"Try again to find out", "What you see now"}) {
        Tap("buttonClaim");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
    }
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    EXPECT_EQ(TextOf("amountText"), "+" + std::to_string(Balance("gold") - 1250));
    EXPECT_EQ(CountRequests(openPath), 1);
}

TEST_F(ChestsTest, OpensEvenIfArtifactsCantBeLoaded) {
    GoHome();
    // Takes the loaded artifacts out of the store, so the client has no list to fall back on when
    // loading them fails. The gold must be shown nevertheless.
    Finish(StoreActions::RemoveData(ArtifactsStateReducer::Name()));
    Break("/user-artifacts", "close", 9);
    Tap("chest1");
    Tap("buttonClaim");
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    EXPECT_EQ(TextOf("nameText"), "Gold");
}

TEST_F(ChestsTest, BoostersArePaidOnceAndHalveTheTime) {
    Finish(StoreActions::GetCurrencies());
    GoHome();
    // Reads the store anew on each call, because the chest's data changes when the booster takes
    // effect. The value kept in the next line is the one to compare with.
    const auto lockedUntil = [] { return State().GetChests()->Get(1, ChestType::gold)->lockedUntil; };
    const Date before = lockedUntil();
    Tap("chest2");
    ASSERT_TRUE(Sees(ViewNames::ChestInfo));
    EXPECT_EQ(TextOf("activatingText"), "Boost now: <color=info-dark>10</color> Gems");
    Tap("offer");
    ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
    EXPECT_EQ(TextOf("priceView"), "10");
    // The price changes while the question is open.
    server.Command("config", R"({"economy": {"boosterPrice": {"id": "gem", "amount": 12}}})");
    Tap("buttonPay");
    // Paying at an outdated price is turned into a new question: the popup stays, shows 12 instead
    // of 10, and no purchase has been sent yet.
    ASSERT_TRUE(RunUntil([] { return Seen() == ViewNames::ShopConfirm && TextOf("priceView") == "12"; }));
    EXPECT_EQ(CountRequests(buyPath), 0);
    RunUntil([] { return !EventSystem::IsPaused(); });
    const Vec2 button = PlaceOf(*Find("buttonPay"));
    for (int i = 0; i < 5; ++i) Hands::Tap(button);
    EXPECT_TRUE(RunUntil([&] { return lockedUntil() < before; }));
    EXPECT_EQ(CountRequests(buyPath), 1);
    // The second, confirmed price was paid once: 120 - 12 = 108. Paying the old price would leave
    // 110, and paying twice 96.
    EXPECT_EQ(Balance("gem"), 108);
    EXPECT_TRUE(RunUntil([] { return !Find("offer"); }));
    EXPECT_THAT(TextOf("activatingText"), testing::StartsWith("Boost ends in: "));
}

TEST_F(ChestsTest, ReportsTheOutcomeOfAFailedBooster) {
    struct {
        const char* fault;
        const char* says;
        // Gems expected after the error. A refused or unsent purchase leaves 120, while "cut"
        // loses just the answer, so the price of 10 is gone and 110 remain. That case comes last
        // because the running booster removes the offer.
        int left;
    } const cases[] = {
        {"status", "Sold out.", 120}, {"close", "answer got lost", 120}, {"cut", "answer got lost", 110}};
    Finish(StoreActions::GetCurrencies());
    GoHome();
    Tap("chest2");
    for (const auto& [fault, says, left] : cases) {
        SCOPED_TRACE(fault);
        Tap("offer");
        ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
        server.Command("faults", Json{{"path", buyPath},
                                      {"do", fault},
                                      {"status", 409},
                                      {"body", {{"_error", 409271}, {"_errorMessage", "Sold out."}}}}
                                     .ToText());
        Tap("buttonPay");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
        EXPECT_TRUE(RunUntil([&] { return Balance("gem") == left; }));
    }
    EXPECT_TRUE(RunUntil([] { return !Find("offer"); }));
}

TEST_F(ChestsTest, ARefusedPaymentRefreshesTheBalance) {
    Finish(StoreActions::GetCurrencies());
    GoHome();
    Tap("chest2");
    Tap("offer");
    ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
    // Lowers the balance behind the client's back. It still believes in 120 gems and sends the
    // payment, which the server refuses because 3 are too few for a price of 10.
    server.Command("config", Json{{"players", {{mila, {{"currencies", {{"gem", 3}}}}}}}}.ToText());
    Tap("buttonPay");
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Balance("gem") == 3; }));
}

TEST_F(ChestsTest, PlayersCantPayMoreThanTheyHave) {
    int paid = 0;
    const auto ask = [&](double price) {
        const ShopConfirmData data{.price = {"gem", price},
                                   .callback = [&](const CurrencyAmount&) { ++paid; }};
        Show(ViewNames::ShopConfirm, {.initData = data});
        // The balance arrives after the popup is shown. Tapping earlier would test an unknown
        // balance instead of the limit.
        EXPECT_TRUE(RunUntil([] { return TextOf("balanceView") == "120"; }));
        Tap("buttonPay");
    };
    // Tests both sides of the limit with a balance of 120: 121 would leave -1 and isn't paid,
    // while 120 leaves exactly 0 and is.
    ask(121);
    EXPECT_EQ(TextOf("leftView"), "-1");
    EXPECT_EQ(paid, 0);
    ask(120);
    EXPECT_EQ(paid, 1);
    EXPECT_NE(Seen(), ViewNames::ShopConfirm);
}

TEST_F(ChestsTest, PricesAreNotRounded) {
    const struct {
        const char* currency;
        int balance;
        double price;
        const char* sum;
    } cases[] = {{"gold", 12'999'999, 12'000'001, "12,999,999 - 12,000,001 = 999,998"},
                 {"mvkx_in", 12'345, 7999, "12.345 - 7.999 = 4.346"}};
    for (const auto& [currency, balance, price, sum] : cases) {
        const Json balances{{currency, balance}};
        server.Command("config", Json{{"players", {{mila, {{"currencies", balances}}}}}}.ToText());
        Finish(StoreActions::GetCurrencies());
        Show(ViewNames::ShopConfirm, {.initData = ShopConfirmData{.price = {currency, price}}});
        EXPECT_EQ(fmt::format("{} - {} = {}", TextOf("balanceView"), TextOf("priceView"), TextOf("leftView")),
                  sum);
        Tap("close");
    }
}

TEST_F(ChestsTest, OnlyIncreasesCountAsRewards) {
    const auto read = [] {
        Finish(StoreActions::GetCurrencies());
        Finish(StoreActions::Artifact_GetList());
    };
    read();
    RewardChangeMonitor::Snapshot();
    // Nothing has changed since the snapshot, so nothing is won. The comparison further down uses
    // the same snapshot again, which means that ending the monitor must not discard it.
    EXPECT_TRUE(RewardChangeMonitor::EndMonitor().currencies.empty());
    server.Command("config", Json{{"players",
                                   {{mila,
                                     {{"currencies", {{"gold", 1280}, {"gem", 100}}},
                                      {"artifacts", Json::Parse(R"([{"id": "plant", "level": 2, "amount": 6},
                                                                    {"id": "bug", "level": 1, "amount": 9},
                                                                    {"id": "dusk", "level": 1, "amount": 3}])")}}}}}}
                                 .ToText());
    read();
    std::string won;
    const RewardPopupData gains = RewardChangeMonitor::EndMonitor();
    for (const CurrencyAmount& one : gains.currencies) won += fmt::format("{} {} ", one.id, one.amount);
    for (const ArtifactItem& one : gains.artifacts) won += fmt::format("{} {} ", one.id, one.amount);
    // Gold rose from 1,250 to 1,280, which gives 30, while the gems fell from 120 to 100 and are
    // left out. The bugs grew by 2 to 9, and the 3 dusk count in full.
    EXPECT_EQ(won, "gold 30 bug 2 dusk 3 ");
}

TEST_F(ChestsTest, RewardPopupsAppearInTurn) {
    std::string closed;
    const auto win = [&](const char* name, int spins) {
        // The name is captured by value because the callback runs long after this function has
        // returned. The variable closed is shared, so it records the order in which the popups go
        // away.
        const RewardPopupData data{
            .title = name, .bonusSpin = spins, .onHidden = [&closed, name] { closed += name; }};
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = data});
    };
    win("A", 2);
    win("B", 0);
    EXPECT_EQ(TextOf("titleText"), "A");
    EXPECT_EQ(TextOf("amountText"), "+2");
    // A tap right after the popup has appeared was meant for something else, so it's ignored.
    Find("titleText")->GetComponentInParents<Button>()->Click();
    EXPECT_EQ(closed, "");
    // Each round closes one popup and names the title expected next: B after A, then an empty text
    // because no popup is left.
    for (const char* next : {"B", ""}) {
        Frame::Run(0.6);
        RunUntil([] { return !EventSystem::IsPaused(); });
        // Waits by the real clock too, after the frames above, so that the tap comes late enough
        // by either measure and isn't ignored like the early one.
        const double start = Clock::RealTime();
        RunUntil([&] { return Clock::RealTime() - start > 0.6; });
        Tap("titleText");
        EXPECT_EQ(TextOf("titleText"), next);
    }
    EXPECT_EQ(closed, "AB");
}

} // namespace
