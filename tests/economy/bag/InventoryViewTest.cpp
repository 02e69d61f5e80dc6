/*
 * Walks through the inventory's artifacts, gears and stickers as a signed-in player, against a
 * test server whose data, prices and failures each test sets. Open loads the configuration and the
 * balances before it shows the view, and OpenBench goes on to the crafting or upgrading page. List
 * entries are found by their data and tapped at their place on the screen, and the results are
 * read from the views and the client's store. Changes made on the server reach that store after a
 * reload, often by pressing F5. Many tests also count requests, since repeated taps, changed
 * prices and lost answers mustn't cost the player anything extra.
 */
#include "SignedIn.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/ui/Image.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/GearsData.h"
#include "models/economy/ShopStickerListData.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/goods/ArtifactView.h"
#include "ui/goods/GearView.h"
#include "ui/goods/InventoryViewData.h"
#include "ui/goods/StickerView.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"
#include "ui/widgets/motion/LoadingCircle.h"

#include <fmt/format.h>

#include <ctime>

namespace {

constexpr const char* craftPath = "/v1/user-gears/craft";
constexpr const char* upgradePath = "/v1/user-gears/upgrade";

/// Mila has two scarves and a pair of shoes, 1,800 dust, 120 gems and 1,250 gold.
class InventoryViewTest : public SignedIn {
protected:
    // Without arguments the view starts with the artifacts. The configuration comes first because
    // levels and costs are taken from it, and the final wait makes sure that there is content to
    // tap.
    void Open(const InventoryViewData& data = {}) {
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
        Finish(StoreActions::GetCurrencies());
        Show(ViewNames::Inventory, {.initData = data});
        EXPECT_TRUE(RunUntil([] { return Find("icon"); }));
    }
    // The name is that of the page to tap, "Craft" or "Upgrade". The gears have to be in the store
    // before, or a test could look for entries that don't exist yet.
    void OpenBench(const char* name) {
        Open({.tab = "Gear"});
        EXPECT_TRUE(RunUntil([] { return !Gears().empty(); }));
        Tap(name);
    }
    /// Replaces part of Mila's data on the server.
    void Set(const char* what, const char* value) {
        // The value must be JSON text and replaces the whole list, so gears that it doesn't
        // mention are gone. The client notices after its next load.
        server.Command("config", Json{{"players", {{mila, {{what, Json::Parse(value)}}}}}}.ToText());
    }

    // Returns a copy, so a caller can go through it while a reload changes the store.
    static std::vector<GearRecord> Gears() { return State().GetGears()->items; }
    static int Balance(const char* currency) { return State().GetCurrencies()->GetAmountInt(currency); }
    /// Reloads the balances from the server first.
    static int TrueBalance(const char* currency) {
        // Comparing this with Balance shows whether the client's figure agrees with the server's.
        // Afterwards the store holds the server's figure, so the order of the two checks matters.
        Finish(StoreActions::GetCurrencies());
        return Balance(currency);
    }
    static bool IsUsable(const char* button) { return Find(button)->GetComponent<Button>()->IsUsable(); }

    /// Finds the list entry whose data fits.
    template <class View, class Fits>
    static const View* FindEntry(Fits fits) {
        // The scroller creates cells just for the part of the list near the visible area, so an
        // entry far down isn't found even if the store has it. The result is null then.
        for (const auto* cell : Find("window")->GetComponentsInChildren<DynamicScrollerCellView>()) {
            const auto* view = cell->GetComponent<View>();
            if (view && fits(view->GetData())) return view;
        }
        return nullptr;
    }
    static const GearView* FindGear(const std::string& id) {
        return FindEntry<GearView>([&](const auto& gear) { return gear && gear->id == id; });
    }
    template <class View>
    static void TapEntry(const View* entry) {
        // A failed assertion leaves this function but not the test that called it, so the test
        // goes on without the tap.
        ASSERT_TRUE(entry);
        Hands::Tap(PlaceOf(*entry->GetObject()));
        Frame::Run(0.01);
    }
    template <class View>
    static const View& Detail() {
        return *Find("detailView")->GetComponent<View>();
    }
    // Taps one fixed place five times. Looking up the button each time would fail as soon as the
    // first tap has closed its view.
    static void TapOften(const char* button) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        const Vec2 place = PlaceOf(*Find(button));
        for (int i = 0; i < 5; ++i) Hands::Tap(place);
    }
};

TEST_F(InventoryViewTest, CraftsOnlyOnceForTheDisplayedPrice) {
    OpenBench("Craft");
    EXPECT_EQ(TextOf("priceView"), "500");
    TapOften("buttonCraft");
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    EXPECT_EQ(TextOf("messageText"), "New in your bag: Warm Scarf, level 1");
    EXPECT_EQ(CountRequests(craftPath), 1);
    // The player began with three gears and 1,800 dust. One craft for 500 dust and 20 gems leaves
    // four gears, 1,300 dust and 100 gems; a second craft would show in each of these numbers.
    EXPECT_EQ(Gears().size(), 4U);
    EXPECT_EQ(Balance("dust"), 1300);
    EXPECT_EQ(TrueBalance("dust"), 1300);
    EXPECT_EQ(Balance("gem"), 100);
    // The popup covers the bench, so it has to go before the level selector can be tapped.
    UIManager::Instance()->Hide(ViewNames::RewardPopup);
    // The remaining 1,300 dust is enough for level 2 (1,200), but not for level 3 (2,800).
    Tap("levelSelector/right");
    EXPECT_TRUE(IsUsable("buttonCraft"));
    Tap("levelSelector/right");
    EXPECT_FALSE(IsUsable("buttonCraft"));
}

TEST_F(InventoryViewTest, HugeConfiguredLevelsAreLimited) {
    // Both levels are the largest 32-bit integer. Without a limit, code that counts up to the
    // highest level, or one past it, would run practically forever or overflow.
    server.Command("config", R"({"configuration": {"config": {"common": {"maxArtifactLevel": 2147483647},
        "gear": {"craftCosts": [{"type": "hp", "level": 2147483647}]}}}})");
    Open({.tab = "Gear"});
    EXPECT_EQ(RemoteConfigRoot::Current().gear.GetHighestCraftLevel(), 100);
    Show(ViewNames::ChallengeFriendPopup, {.initData = otto});
    // The other setting, maxArtifactLevel, is checked through this popup, whose selector starts at
    // the highest level.
    EXPECT_EQ(TextOf("levelSelector"), "Level 100");
}

TEST_F(InventoryViewTest, UpgradingMergesTwoGears) {
    struct {
        // The server's chance in percent, kept as text because it's inserted into the JSON. The
        // bonus adds 5, as 105% against 100% shows below, so -5 comes to 0 and surely fails, while
        // 100 surely succeeds.
        const char* chance;
        const char* says;
        // Both outcomes use up one of the two scarves. A failure leaves the other at level 1 with
        // a bonus of 2, a success leaves it at level 2 with none. The shoes aren't involved.
        const char* left;
        // With "lean" the answer is incomplete, so the client has to find out from its gears
        // whether the upgrade worked. Null means that the server answers normally.
        const char* fault = nullptr;
    } const cases[] = {
        {"-5", "Upgrade failed\nNot this time. Better luck next time!", "speed 2 +0, hp 1 +2"},
        {"-5", "Upgrade failed\nNot this time. Better luck next time!", "speed 2 +0, hp 1 +2", "lean"},
        {"100", "Upgrade successful", "speed 2 +0, hp 2 +0", "lean"},
        {"100", "Upgrade successful", "speed 2 +0, hp 2 +0"}};
    for (const auto& [chance, says, left, fault] : cases) {
        SCOPED_TRACE(says);
        // Brings back the scarf that the previous round used up, as well as the gems paid for it.
        server.Command("reset", "{}");
        if (fault) Break(upgradePath, fault);
        server.Command(
            "config",
            fmt::format(R"({{"economy": {{"gears": [{{"type": "hp", "level": 1, "chance": {}}}]}}}})",
                        chance));
        OpenBench("Upgrade");
        // The client still has the gears of the previous round, where gear-2 was merged away. Its
        // return shows that the reset list has arrived.
        Press(Key::F5);
        ASSERT_TRUE(RunUntil([] { return FindGear("gear-2"); }));
        TapEntry(FindGear("gear-1"));
        EXPECT_FALSE(IsUsable("buttonUpgrade"));
        TapEntry(FindGear("gear-2"));
        // The view shows the client's own rates, which are the same in each round, whatever chance
        // the server was given.
        EXPECT_EQ(TextOf("baseRateText") + " " + TextOf("totalRateText"), "100% 105%");
        TapOften("buttonUpgrade");
        ASSERT_TRUE(Sees(ViewNames::RewardPopup));
        EXPECT_EQ(TextOf("centerText"), says);
        // The minus sign marks the cases that are meant to fail.
        EXPECT_EQ(Find("backgroundSuccess") != nullptr, chance[0] != '-');
        std::string known;
        for (const GearRecord& gear : Gears())
            known += fmt::format("{}{} {} +{}", known.empty() ? "" : ", ", gear.type, gear.level, gear.bonus);
        EXPECT_EQ(known, left);
        // The 20 gems are paid for the attempt, so they are gone after a failure too: 120 - 20 =
        // 100.
        EXPECT_EQ(TrueBalance("gem"), 100);
        // Closes the inventory as well, so the next round starts with a new view and without
        // selected gears.
        UIManager::Instance()->HideAll(LayerType::Panel, true);
    }
    EXPECT_EQ(CountRequests(upgradePath), 1); // each reset clears the log
}

TEST_F(InventoryViewTest, ASecondTapReadsTheOutcomeOfAnUpgrade) {
    OpenBench("Upgrade");
    ASSERT_TRUE(RunUntil([] { return FindGear("gear-2"); }));
    TapEntry(FindGear("gear-1"));
    TapEntry(FindGear("gear-2"));
    Break(upgradePath, "lean");
    // The upgrade's answer is incomplete and the first reload of the gears fails, so the outcome
    // remains unknown after the first tap. The second tap must load the gears and not merge again.
    Break("/user-gears", "status");
    Object listener;
    std::string notice;
    // Collects the short notices that would appear next to the error popup. It must be bound
    // before the taps, or an early notice would be missed.
    SignalHub::Bind<NoticeSignal>(&listener, [&](const NoticeSignal& one) { notice = one.message; });
    for (const char* says :
         {"The server doesn't answer, and may have done it", "What you see now is what it knows"}) {
        Tap("buttonUpgrade");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
    }
    // Whether the upgrade succeeded or failed, gear-2 has been used up. Its absence therefore
    // shows that the outcome has been read.
    EXPECT_TRUE(RunUntil([] { return !FindGear("gear-2"); }));
    EXPECT_EQ(CountRequests(upgradePath), 1);
    EXPECT_EQ(notice, "") << "the message is enough";
}

TEST_F(InventoryViewTest, OnlyGearsOfTheSameLevelCanBeMerged) {
    server.Command("fill", R"({"gears": 12})");
    OpenBench("Upgrade");
    const auto isUsable = [](const char* id) {
        return FindGear(id)->template GetComponent<Button>()->IsUsable();
    };
    TapEntry(FindGear("gear-1"));
    EXPECT_TRUE(isUsable("gear-2"));
    EXPECT_FALSE(isUsable("gear-6"));
    EXPECT_FALSE(isUsable("gear-12")); // already at the highest level
    // The second tap takes gear-1 out of its slot again. Without a first gear there is no level to
    // match, so gear-6 becomes usable, while gear-12 stays disabled.
    TapEntry(FindGear("gear-1"));
    EXPECT_TRUE(isUsable("gear-6"));
    EXPECT_FALSE(isUsable("gear-12"));
}

TEST_F(InventoryViewTest, FailedGearLoadsCanBeRetried) {
    Open();
    Break("/v1/user-gears", "status");
    Tap("Gear");
    ASSERT_TRUE(RunUntil([] { return Find("retry"); }));
    // The first fault has been used up by opening the tab. This one makes the second page fail
    // too, so its own retry button can be tested.
    Break("/v1/user-gears", "status");
    Tap("Upgrade");
    ASSERT_TRUE(RunUntil([] { return Find("retry"); }));
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return FindGear("gear-1"); }));
}

TEST_F(InventoryViewTest, SlotsUpdateWhenTheirGearsChange) {
    OpenBench("Upgrade");
    TapEntry(FindGear("gear-1"));
    TapEntry(FindGear("gear-2"));
    // On the server, gear-1 has risen to level 2 and gear-2 is gone, as if they had been merged on
    // another device while both were in the slots here.
    Set("gears", R"([{"id": "gear-1", "type": "hp", "level": 2, "bonus": 0}])");
    Press(Key::F5);
    const auto held = [](const char* slot) { return Find(slot)->GetComponent<GearView>()->GetData(); };
    // Waiting for the second slot to empty also ensures that the reload is done. The first slot
    // would still show level 1 if it were read earlier.
    EXPECT_TRUE(RunUntil([&] { return !held("source2"); }));
    ASSERT_TRUE(held("source1"));
    EXPECT_EQ(held("source1")->level, 2);
}

TEST_F(InventoryViewTest, ArtifactPagesCloseWhenThePlayerChanges) {
    Set("artifacts", R"([{"id": "bug", "level": 1, "amount": 7}])");
    Finish(StoreActions::Artifact_GetList());
    Open();
    Tap("buttonUpgrade");
    ASSERT_TRUE(Sees(ViewNames::UpgradeArtifact));
    // The upgrade never gets its answer, so the page is still waiting when the other player signs
    // in. It must close anyway, or it would show the first player's artifact to the second.
    Break("/v1/user-artifacts/upgrade", "hang");
    Tap("buttonUpgrade");
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] {
        return Seen() != ViewNames::UpgradeArtifact && Seen() != ViewNames::Inventory;
    })) << Seen();
}

TEST_F(InventoryViewTest, ReportsTheOutcomeOfAFailedCraft) {
    struct {
        const char* fault;
        const char* says;
        // Tells whether the scarf was made: 3 gears go with the full 1,800 dust, 4 with 1,300. The
        // "cut" case comes last, because it changes what the others start from.
        std::size_t gears;
    } const cases[] = {
        {"status", "No thread left.", 3}, {"close", "answer got lost", 3}, {"cut", "answer got lost", 4}};
    OpenBench("Craft");
    for (const auto& [fault, says, gears] : cases) {
        SCOPED_TRACE(fault);
        server.Command("faults", Json{{"path", craftPath},
                                      {"do", fault},
                                      {"status", 409},
                                      {"body", {{"_error", 409270}, {"_errorMessage", "No thread left."}}}}
                                     .ToText());
        Tap("buttonCraft");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(says));
        Tap("ok");
        EXPECT_TRUE(RunUntil([&] { return Gears().size() == gears; }));
        EXPECT_TRUE(RunUntil([&] { return Balance("dust") == (gears == 3 ? 1800 : 1300); }));
    }
}

TEST_F(InventoryViewTest, TheSelectedGearStaysSelectedWhileItExists) {
    Open({.tab = "Gear"});
    ASSERT_TRUE(RunUntil([] { return FindGear("gear-2"); }));
    TapEntry(FindGear("gear-2"));
    const auto reads = [&](const char* gears) {
        Set("gears", gears);
        // Has to be read before F5 is pressed. A later date proves that new data arrived, which
        // the list alone couldn't show if it were unchanged.
        const Date before = State().GetGears()->updatedAt;
        Press(Key::F5);
        EXPECT_TRUE(RunUntil([&] { return State().GetGears()->updatedAt > before; }));
        Frame::Run(0.01);
        return Detail<GearView>().GetData()->id;
    };
    // The new list puts gear-9 first and gear-2 second. The selection must follow the id, as
    // keeping the position would give another gear.
    EXPECT_EQ(reads(R"([{"id": "gear-9", "type": "hp", "level": 1, "bonus": 0},
                        {"id": "gear-2", "type": "hp", "level": 1, "bonus": 1}])"),
              "gear-2");
    // The selected gear no longer exists, so the selection moves to one that does, and the details
    // mustn't keep showing the old one.
    EXPECT_EQ(reads(R"([{"id": "gear-9", "type": "hp", "level": 1, "bonus": 0}])"), "gear-9");
    EXPECT_TRUE(FindGear("gear-9")->IsSelected());
}

TEST_F(InventoryViewTest, GearsAreLoadedPageByPage) {
    server.Command("fill", R"({"gears": 1000})");
    Open({.tab = "Gear"});
    // The 1,000 added gears join the three that the player already has.
    ASSERT_TRUE(RunUntil([] { return Gears().size() == 1003; }));
    TapEntry(FindGear("gear-2"));
    Press(Key::F5);
    // A reload replaces the list with its first 100 gears and then appends the others. Catching
    // this moment shows that the selection survives the short list.
    ASSERT_TRUE(RunUntil([] { return Gears().size() == 100; }));
    Frame::Run(0.01);
    EXPECT_EQ(Detail<GearView>().GetData()->id, "gear-2");
    ASSERT_TRUE(RunUntil([] { return Gears().size() == 1003; }));
    // Fewer than 40 cells serve 1,003 gears, so cells are reused. One cell for each gear would
    // make long lists slow.
    EXPECT_LT(Find("window")->GetComponentsInChildren<DynamicScrollerCellView>().size(), 40U);
}

TEST_F(InventoryViewTest, ArtifactsCanBeRechargedAndUpgraded) {
    // usedOn is the number of whole days since 1970 in UTC, so the ten uses count for today and
    // none are left. The text from c_str lives until this statement ends, which is long enough for
    // Set.
    Set("artifacts",
        fmt::format(R"([{{"id": "bug", "level": 1, "amount": 7, "todayUsed": 10, "usedOn": {}}}])",
                    std::time(nullptr) / 86400)
            .c_str());
    Finish(StoreActions::Artifact_GetList());
    Open();
    EXPECT_EQ(TextOf("usesText"), "<color=#3EBA3B>0</color>/10");
    EXPECT_EQ(TextOf("requirementText"), "7/5");
    Tap("buttonRecharge");
    ASSERT_TRUE(Sees(ViewNames::ShopConfirm));
    EXPECT_EQ(TextOf("priceView"), "100");
    TapOften("buttonPay");
    EXPECT_TRUE(RunUntil([] { return State().GetArtifacts()->Get("bug")->todayUsed == 0; }));
    EXPECT_TRUE(RunUntil([] { return !Find("buttonRecharge"); }));
    EXPECT_EQ(TrueBalance("zlt_in"), 220);

    // The inventory and the page that it opens both have a button of this name. This tap opens the
    // page, the later ones pay on it.
    Tap("buttonUpgrade");
    ASSERT_TRUE(Sees(ViewNames::UpgradeArtifact));
    EXPECT_EQ(TextOf("priceView"), "100");
    TapOften("buttonUpgrade");
    EXPECT_TRUE(RunUntil([] { return Toast() == "Your artifact has become stronger!"; }));
    EXPECT_TRUE(Sees(ViewNames::Inventory));
    EXPECT_EQ(CountRequests("/v1/user-artifacts/upgrade"), 1);
    EXPECT_TRUE(RunUntil([] { return TextOf("fullLevelText") == "Level 2"; }));
    // The upgrade cost 100 gold and was paid once: 1,250 - 100 = 1,150.
    EXPECT_EQ(TrueBalance("gold"), 1150);
}

TEST_F(InventoryViewTest, ChangedPricesAreNotPaid) {
    const auto charge = [&](int upgrade, int recharge) {
        Set("artifacts",
            fmt::format(R"([{{"id": "bug", "level": 1, "amount": 7, "todayUsed": 10, "usedOn": {},
                                           "upgradeFee": {{"id": "gold", "amount": {}}},
                                           "rechargeFee": {{"id": "zlt", "amount": {}}}}}])",
                        std::time(nullptr) / 86400, upgrade, recharge)
                .c_str());
    };
    charge(100, 100);
    Finish(StoreActions::Artifact_GetList());
    Open();
    for (const char* way : {"buttonUpgrade", "buttonRecharge"}) {
        SCOPED_TRACE(way);
        Tap(way);
        ASSERT_TRUE(RunUntil([] { return TextOf("priceView") == "100"; }));
        // The price rises on the server while the player still sees 100. The client has to notice
        // this when the button is tapped, and show 110 without paying.
        charge(110, 110);
        // A recharge is confirmed in the general shop popup, an upgrade on its own page, so the
        // button depends on the view that is open.
        Tap(Seen() == ViewNames::ShopConfirm ? "buttonPay" : "buttonUpgrade");
        EXPECT_TRUE(RunUntil([] { return Toast() == "The price has changed. Nothing was paid."; }));
        EXPECT_TRUE(RunUntil([] { return TextOf("priceView") == "110"; }));
        // Restores the old price in the server and the store. Otherwise the next round would start
        // with 110 and find no change.
        charge(100, 100);
        Finish(StoreActions::Artifact_GetList());
        UIManager::Instance()->Hide(Seen());
    }
    // The client compares the prices before it pays, so neither request may have been sent, not
    // even one that the server would refuse.
    EXPECT_EQ(CountRequests("/v1/user-artifacts/upgrade") + CountRequests("/v1/user-artifacts/recharge"), 0);
}

TEST_F(InventoryViewTest, ReportsTheOutcomeOfAFailedUpgrade) {
    struct {
        const char* fault;
        // The level after the error: still 1 if the request was lost, 2 if the upgrade was done
        // and just its answer was lost.
        int level;
    } const cases[] = {{"close", 1}, {"cut", 2}};
    Set("artifacts", R"([{"id": "bug", "level": 1, "amount": 7}])");
    Finish(StoreActions::Artifact_GetList());
    Open();
    for (const auto& [fault, level] : cases) {
        SCOPED_TRACE(fault);
        Tap("buttonUpgrade");
        ASSERT_TRUE(Sees(ViewNames::UpgradeArtifact));
        Break("/v1/user-artifacts/upgrade", fault);
        Tap("buttonUpgrade");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        Tap("ok");
        EXPECT_TRUE(RunUntil([&] { return State().GetArtifacts()->Get("bug")->level == level; }));
        if (level == 1) Tap("close");
        // After a successful upgrade, the view closes by itself.
        EXPECT_TRUE(Sees(ViewNames::Inventory));
    }
    // Without an artifact, the view doesn't open.
    UIManager::Instance()->Show(ViewNames::UpgradeArtifact);
    EXPECT_TRUE(Sees(ViewNames::Inventory));
}

TEST_F(InventoryViewTest, ItemsCanBePickedForATeam) {
    Open();
    EXPECT_FALSE(Find("buttonSelect"));
    EXPECT_FALSE(Find("buttonSelectNone"));
    std::string chosen;
    // A null item is what the button for choosing nothing reports. Gears have no such choice here,
    // so their callback below takes a reference.
    const auto take = [&](const ArtifactItem* item) { chosen += item ? item->id + " " : "none "; };
    Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Artifact", .onSelectArtifact = take}});
    Tap("buttonSelect");
    Tap("buttonSelectNone");
    const auto wear = [&](const GearRecord& gear) { chosen += gear.id; };
    Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Gear", .onSelectGear = wear}});
    ASSERT_TRUE(RunUntil([] { return FindGear("gear-3"); }));
    TapEntry(FindGear("gear-3"));
    Tap("buttonSelect");
    // The first word comes from tapping the button without choosing an entry, so plant was
    // selected from the start.
    EXPECT_EQ(chosen, "plant none gear-3");
}

TEST_F(InventoryViewTest, StickersCanBeSwitchedOnAndOff) {
    Open({.tab = "Sticker"});
    const auto isOn = [] {
        // The store knows this sticker as crit_wow, the list entry as wow. A sticker that hasn't
        // been loaded counts as switched off, so the first wait also covers the loading.
        const auto* sticker = State().GetShopStickers()->ownedEntries.Find("crit_wow");
        return sticker && sticker->isActive;
    };
    ASSERT_TRUE(RunUntil(isOn));
    Frame::Run(0.01);
    TapEntry(FindEntry<StickerView>([](const auto& sticker) { return sticker.name == "wow"; }));
    // After each response, the other button takes the place of this one. Further taps there mustn't press it.
    const auto tap = [&](const char* button, bool wanted) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        const Vec2 place = PlaceOf(*Find("detailView")->Find(button));
        Hands::Tap(place);
        Press(place); // pressed while the button is disabled, released when it's enabled again
        // Waits for the new state and for the end of the loading circle, because the other button
        // takes over this place at that point.
        EXPECT_TRUE(RunUntil([&] {
            const bool isWaiting = Find("detailView")->GetComponentInChildren<LoadingCircle>(true);
            return isOn() == wanted && !isWaiting;
        }));
        // This press began on the disabled button, so letting go must not count as a tap on the
        // new one. The tap that follows at once must be ignored as well.
        Release(place);
        Hands::Tap(place);
    };
    tap("deactiveGO", false);
    tap("activeGO", true);
    RunUntil([] { return !EventSystem::IsPaused(); });
    EXPECT_TRUE(isOn());
    // One request for switching off and one for switching on. A third would mean that one of the
    // extra taps got through.
    EXPECT_EQ(CountRequests("/v1/shop/stickers/players/me/select-active-sticker"), 2);
}

} // namespace
