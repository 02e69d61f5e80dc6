/*
 * Plays through the wheel popup with taps and key presses against a test server, then checks the
 * screen, the loaded wheel, the number of requests and the gold that is left. Open waits for a
 * loaded, idle wheel, Spin taps the button that FindSpin returns, and TakePrize closes the prize
 * and waits for the wheel to be idle again, so a normal round calls them in this order. The
 * server's state is changed through commands and through faults set with Break. Holding a response
 * and releasing it later lets a test act in the middle of a request.
 */
#include "SignedIn.h"
#include "app/Main.h"
#include "economy/wheel/WheelService.h"
#include "economy/wheel/WheelSlotView.h"
#include "economy/wheel/WheelView.h"
#include "engine/animation/Tween.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Selectable.h"
#include "models/economy/CurrencyData.h"
#include "models/economy/UserWheelData.h"
#include "store/actions/RewardActions.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <cmath>

namespace {

constexpr const char* path = "/v1/wheel/me";

/// Mila has five spins today. The first one is free, and each of the others costs 50 gold or 5 ZLT. The wheel
/// has no extra spins unless a test adds them.
class WheelPopupTest : public SignedIn {
protected:
    WheelPopupTest() {
        // Gold() reads the stored currencies without a null check, so they are loaded before a
        // test starts.
        Finish(StoreActions::GetCurrencies());
        // There are eight prizes, so the wheel has slots of 45 degrees, and the order here gives
        // the slot indices. Gold can be won in two slots, as 20 or 100, which the checks of the
        // balance have to allow for.
        SetPrizes({Prize("gold", 20), Prize("dust", 50), Prize("bug", 1, "artifact"), Prize("gem", 3),
                   Prize("gold", 100), Prize("plant", 1, "artifact"), Prize("zlt", 10), Prize("dust", 10)});
        // The scale belongs to the static clock and would outlast this test, so the destructor
        // sets it back to 1.
        Clock::SetScale(30);
    }
    ~WheelPopupTest() override { Clock::SetScale(1); }

    static Json Prize(const char* id, int amount, const char* type = "currency") {
        return {{"itemType", type}, {"itemInfo", {{"id", id}, {"amount", amount}}}};
    }
    // This changes the server's configuration. Nothing here touches the wheel that the client has
    // already loaded.
    void SetPrizes(const std::vector<Json>& prizes) const {
        server.Command("config", Json{{"economy", {{"wheel", Json::List(prizes)}}}}.ToText());
    }

    // Waits for two things: Wheel() is null until an answer has come, and the close button is
    // unusable while the popup is busy. A test that holds the answer has to call Show itself,
    // because this wait couldn't end.
    static void Open() {
        Show(ViewNames::WheelPopup, {.tapFaderToClose = false});
        EXPECT_TRUE(RunUntil([] { return Wheel() && !IsBusy(); }));
    }
    // May be null before a wheel is loaded. CountClaimed and PointsAtPrize use the result
    // unchecked, so a test that may run them earlier checks Wheel() first.
    static const UserWheelData* Wheel() { return WheelService::Instance()->GetWheelData(); }
    static WheelView& View() { return *Find("wheelView")->GetComponent<WheelView>(); }
    // Reads the popup's state from its close button, which must therefore exist when this is
    // called.
    static bool IsBusy() { return !Find("close")->GetComponent<Selectable>()->IsUsable(); }
    static int Gold() { return State().GetCurrencies()->GetAmountInt("gold"); }
    static int CountClaimed() {
        return static_cast<int>(std::ranges::count(Wheel()->wheel, true, &WheelSlotData::claimed));
    }
    /// The button for a free spin or, if there's none, the one that costs gold.
    static SceneObject* FindSpin() {
        if (SceneObject* free = Find("buttonFree")) return free;
        SceneObject* costs = Find("buttonCosts");
        // The first child holds the price in gold. If it is inactive, no spin can be bought with
        // gold, and the null result ends loops that spin until nothing is left.
        SceneObject* first = costs ? costs->GetChildren().front() : nullptr;
        return first && first->IsActiveInTree() ? first->GetComponentInChildren<Button>()->GetObject()
                                                : nullptr;
    }
    /// Whether the pointer is on the prize that the server has marked as claimed.
    static bool PointsAtPrize() {
        // A slot is at the pointer if its own rotation and that of the rotator add up to a whole
        // number of turns. With the rotator at -1890 and a slot at 90, the sum is -1800, and its
        // remainder by 360 is 0. std::remainder goes to the nearest multiple, so 359.95 gives
        // about -0.05 and still counts as close.
        const float turned = Find("rotator")->GetTransform()->GetLocalRotation();
        return std::ranges::any_of(Wheel()->wheel, [&](const WheelSlotData& slot) {
            const WheelSlotView* shown = slot.claimed ? View().FindSlot(slot.index) : nullptr;
            return shown &&
                   std::abs(std::remainder(shown->GetTransform()->GetLocalRotation() + turned, 360)) < 0.1;
        });
    }
    // Needs a spin to be available, since the result of FindSpin is used unchecked. It waits for
    // the event system first, so that the tap isn't made while input is paused.
    static void Spin() {
        EXPECT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
        Hands::Tap(PlaceOf(*FindSpin()));
    }
    static void TakePrize() {
        // A failed assertion leaves this helper but not the test that called it.
        ASSERT_TRUE(Sees(ViewNames::RewardPopup));
        EXPECT_TRUE(PointsAtPrize());
        // Escape is pressed again at each check, because a single press could fall into the time
        // when the popup ignores it.
        EXPECT_TRUE(RunUntil([] {
            Press(Key::Escape); // ignored for the first moment
            return Seen() == ViewNames::WheelPopup;
        }));
        // The wheel can still be busy after the prize has closed. Callers rely on it being idle,
        // for example to count requests or to spin again.
        EXPECT_TRUE(RunUntil([] { return !IsBusy(); }));
    }
};

// Uses up the day's spins. In each round it taps three times and presses Escape, and expects a
// single claimed slot and the requests of a single spin.
TEST_F(WheelPopupTest, RapidTapsSpinOnceUntilNoSpinIsLeft) {
    Open();
    int spins = 0;
    while (const SceneObject* spin = FindSpin()) {
        // The wheel has eight slots, so this limit ends the loop if the buttons never disappear.
        ASSERT_LT(spins, 8);
        EXPECT_EQ(TextOf("textSpinLeft"), fmt::format("Today Spin left: <color=accent-dark>{}</color>",
                                                      Wheel()->maxTodaySpins - spins));
        EXPECT_TRUE(RunUntil([] { return !EventSystem::IsPaused(); }));
        const Vec2 place = PlaceOf(*spin);
        // isPaid is a number here, 0 for the free first spin and 1 afterwards. It adds the request
        // for the price, so the first round expects two requests and the later ones three.
        const long asked = CountRequests(path), isPaid = spins > 0;
        // The taps use a stored place, so the later ones hit the same point whatever the first one
        // did to the button. The Escape that follows must not close the wheel, or TakePrize
        // wouldn't get back to it.
        for (int i = 0; i < 3; ++i) Hands::Tap(place);
        Press(Key::Escape);
        TakePrize();
        ++spins;
        EXPECT_EQ(CountClaimed(), spins);
        EXPECT_EQ(CountRequests(path), asked + 2 + isPaid)
            << "the spin and the new wheel; before a paid spin also the price";
    }
    // Without this, a loop that ended early could still satisfy the checks below.
    EXPECT_GE(spins, 5);
    EXPECT_EQ(spins, Wheel()->maxTodaySpins);
    EXPECT_EQ(TextOf("textUnavailable"), "Wait until reset");
    // The server chooses the slots, so the gold that was won is added up from the claimed ones.
    // With five spins, four are paid: 1250 - 200 = 1050, plus 0, 20, 100 or 120.
    int won = 0;
    for (const WheelSlotData& slot : Wheel()->wheel) {
        if (slot.claimed && slot.itemInfo.id == "gold") won += slot.itemInfo.amount;
    }
    EXPECT_EQ(Gold(), 1250 - 50 * (spins - 1) + won);
}

TEST_F(WheelPopupTest, ExtraSpinsWonElsewhereCanBeUsed) {
    // Replaces the player's record for today on the server. The day is the number of whole days
    // since 1970, so the record counts as today's. Its five listed slots use up the normal spins.
    const auto count = [&](const char* counts) {
        server.Command("config",
                       R"({"players": {"0x0000000000000000000000000000000000000a11": {"today": {"day": )" +
                           std::to_string(Date::Now().Seconds() / 86'400) +
                           R"(, "wheel": [0, 1, 2, 3, 4], "counts": )" + counts + "}}}}");
    };
    count("{}");
    Open();
    EXPECT_FALSE(FindSpin());
    Tap("close");
    // Only the server learns of the extra spin here, so the popup is closed and opened again to
    // load it.
    count(R"({"paidSpins": 4, "bonusSpins": 1})");
    Open();
    // Open can return while the wheel of the first visit is still loaded, so the button may take a
    // little longer to appear.
    EXPECT_TRUE(RunUntil([] { return Find("buttonFree") != nullptr; }));
}

TEST_F(WheelPopupTest, ExtraSpinsAreFree) {
    Open();
    Spin();
    TakePrize();
    // All eight slots get the same prize, so the result doesn't depend on the slot that the server
    // picks. The second spin wins one extra spin, which raises the maximum from 5 to 6.
    SetPrizes(std::vector(8, Prize("bonus_spin", 1, "bonus_spin")));
    Spin();
    TakePrize();
    EXPECT_TRUE(Find("buttonFree"));
    EXPECT_EQ(Wheel()->maxTodaySpins, 6);
    // Taken after the paid second spin. The prizes then change to dust, so that gold won by the
    // extra spin can't hide a payment.
    const int gold = Gold();
    SetPrizes(std::vector(8, Prize("dust", 1)));
    Spin();
    TakePrize();
    EXPECT_EQ(Gold(), gold);
    EXPECT_FALSE(Find("buttonFree")) << "the next spin costs something";
}

/// A link can open another page at any moment.
TEST_F(WheelPopupTest, SpinsContinueWhileThePopupIsFrozen) {
    const auto leave = [] { Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers}); };
    const auto comeBack = [] { UIManager::Instance()->Hide(ViewNames::Settings); };
    // The answer is held until the release command, so the popup is frozen while its first load is
    // under way. Show is used because Open would wait for that answer.
    Break(path, "hold");
    Show(ViewNames::WheelPopup, {.tapFaderToClose = false});
    leave();
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([] { return Wheel() != nullptr; }));
    comeBack();
    EXPECT_TRUE(Find("buttonFree"));

    // Now the request of the spin is held. Leaving, coming back and showing the popup again must
    // all keep it busy, or a second spin could start.
    Break(path, "hold");
    Spin();
    leave();
    comeBack();
    EXPECT_TRUE(IsBusy());
    Show(ViewNames::WheelPopup, {.tapFaderToClose = false});
    EXPECT_TRUE(IsBusy()) << "a link may also lead to the wheel";
    server.Command("release", "{}");
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    // The prize must also survive a change of page while it is shown.
    leave();
    comeBack();
    TakePrize();

    // This time the page changes as soon as the spin has started. The prize appears above the
    // settings, and hiding it must lead back to them and not to the wheel beneath.
    Spin();
    leave();
    ASSERT_TRUE(Sees(ViewNames::RewardPopup)) << "even on another page";
    UIManager::Instance()->Hide(ViewNames::RewardPopup);
    EXPECT_EQ(Seen(), ViewNames::Settings);
    comeBack();
    EXPECT_TRUE(RunUntil([] { return Seen() == ViewNames::WheelPopup && !IsBusy(); }));
    EXPECT_EQ(CountClaimed(), 2);
    // One more complete round shows that the popup still works after all these changes.
    Spin();
    TakePrize();
}

TEST_F(WheelPopupTest, ALinkToTheWheelClosesThePrize) {
    Open();
    Spin();
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    Show(ViewNames::WheelPopup, {.queueType = LayerQueueType::FreezeAllOthers, .tapFaderToClose = false});
    EXPECT_TRUE(RunUntil([] { return Seen() == ViewNames::WheelPopup && !IsBusy(); }));
    Spin();
    TakePrize();
    // Closing once must leave nothing open. A second wheel or the old prize beneath it would show
    // up in Seen().
    Tap("close");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); })) << Seen();
}

// Switches to another player at three moments of a spin: before its answer, while the wheel turns,
// and when the prize is shown. Nothing of the old spin may reach the new player's popup.
TEST_F(WheelPopupTest, SpinsEndWhenThePlayerChanges) {
    for (const std::string moment : {"asking", "turning", "won"}) {
        SCOPED_TRACE(moment);
        SignIn("player@practice.test");
        Finish(StoreActions::GetCurrencies());
        Open();
        // The same player returns in each round, so slots from earlier rounds may still be
        // claimed. The spin is recognised by a count above this one.
        const int claimed = CountClaimed();
        if (moment == "asking") Break(path, "hold");
        Spin();
        // With a held answer there is nothing to wait for, so "asking" passes at once. "turning"
        // waits until the loaded wheel has the new claimed slot, and "won" until the prize is
        // visible.
        EXPECT_TRUE(RunUntil([&] {
            const bool isAnswered = Wheel() && CountClaimed() > claimed;
            return moment == "asking" ||
                   (moment == "turning" ? isAnswered : Seen() == ViewNames::RewardPopup);
        }));
        SignIn("careful@practice.test");
        // Released after the change of player, so the held answer arrives when the spin no longer
        // concerns anyone on screen.
        server.Command("release", "{}");
        Open();
        // Nothing is supposed to happen, so there is no condition to wait for. These hundred
        // frames give a late answer or prize time to appear.
        for (int i = 0; i < 100; ++i) MainThread::WaitForPost(0.005), Frame::Run(0.01);
        EXPECT_EQ(Seen(), ViewNames::WheelPopup);
        EXPECT_FALSE(IsBusy());
        EXPECT_EQ(TextOf("textUnavailable"), "Win the first match\nto spin");
    }
}

TEST_F(WheelPopupTest, ChangedPricesAreNotPaid) {
    Open();
    // Uses the free spin, so that the next one has a price.
    Tap("buttonFree");
    TakePrize();
    const int gold = Gold();
    // Only the server knows the new price of 60; the popup still offers the spin for 50. The first
    // attempt must therefore claim nothing and show the new price, and the second may then pay it.
    server.Command("config", R"({"economy": {"spinCosts": [{"id": "gold", "amount": 60}]}})");
    RunUntil([] { return !EventSystem::IsPaused(); });
    Hands::Tap(PlaceOf(*FindSpin()));
    EXPECT_TRUE(RunUntil([] { return Toast() == "The price has changed. Nothing was paid."; }));
    EXPECT_TRUE(RunUntil([] { return !IsBusy(); }));
    EXPECT_EQ(CountClaimed(), 1);
    EXPECT_EQ(TextOf("priceView"), "60");
    RunUntil([] { return !EventSystem::IsPaused(); });
    Hands::Tap(PlaceOf(*FindSpin()));
    TakePrize();
    EXPECT_EQ(CountClaimed(), 2);
    // The prize may itself be gold, so the balance is at least the old one minus 60.
    EXPECT_GE(Gold(), gold - 60);
}

TEST_F(WheelPopupTest, ReportsTheOutcomeOfAFailedSpin) {
    // Adds a text for the error code that the refusal below sends. That refusal can then be told
    // from the other two failures, which show a general message.
    const auto withRefusals = [] {
        std::vector<std::string> tables = LocalizationManager::GetPackagedTables();
        tables.emplace_back("id,en\nlocid.refusal.409272,The wheel is shy.");
        return tables;
    };
    LocalizationManager::Init(withRefusals, "en");
    Open();
    // The request is lost, the response is unreadable, or the server refuses: in all cases, nothing was spun.
    const Json unreadable{
        {"path", path}, {"do", "status"}, {"status", 200}, {"body", {{"slot", 7}}}, {"times", 1}};
    const Json refused{{"path", path},
                       {"do", "status"},
                       {"status", 409},
                       {"body", {{"_error", 409272}, {"_errorMessage", "Not now"}}},
                       {"times", 1}};
    // Each fault applies to one request, so the wheel can be loaded again after the error and the
    // free spin is still there for the next fault.
    for (const Json& fault : {Json{{"path", path}, {"do", "close"}, {"times", 1}}, unreadable, refused}) {
        SCOPED_TRACE(fault.ToText());
        server.Command("faults", fault.ToText());
        Tap("buttonFree");
        ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
        EXPECT_THAT(TextOf("messageText"), testing::HasSubstr(fault == refused ? "shy" : "didn't work"));
        Tap("ok");
        ASSERT_TRUE(Sees(ViewNames::WheelPopup));
        EXPECT_TRUE(RunUntil([] { return Wheel() && !IsBusy(); }));
        EXPECT_EQ(CountClaimed(), 0);
    }
    // Only the response is lost, so the reloaded wheel contains the prize.
    Break(path, "cut");
    Tap("buttonFree");
    TakePrize();
    EXPECT_EQ(CountClaimed(), 1);
    // The server has counted the spin although its answer was lost, so the free one is gone.
    EXPECT_FALSE(Find("buttonFree"));
}

TEST_F(WheelPopupTest, ShowsThePrizeOnceTheServerIsBack) {
    Open();
    // The response to the spin is lost, and the first request that reloads the wheel fails.
    Break(path, "cut");
    // The faults are used in the order in which they are set: this one meets the request that
    // follows the lost spin.
    Break(path, "status");
    Tap("buttonFree");
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    EXPECT_EQ(CountClaimed(), 1);
    UIManager::Instance()->Hide(ViewNames::RewardPopup);
    ASSERT_TRUE(Sees(ViewNames::WheelPopup));

    // After this spin, the wheel can't be reloaded, so the popup closes. The first fault is for the request
    // that reloads the price.
    Break(path, "delay");
    Break(path, "cut");
    // A single failed reload was overcome above. Two in a row end the attempts, and the player
    // sees an error.
    Break(path, "status", 2);
    RunUntil([] { return !IsBusy() && !EventSystem::IsPaused(); });
    Hands::Tap(PlaceOf(*FindSpin()));
    ASSERT_TRUE(Sees(ViewNames::CommonErrorPopup));
    Tap("ok");
    ASSERT_TRUE(RunUntil([] { return Seen().empty(); }));
    // Opening the wheel again must bring up the prize that couldn't be shown before.
    Show(ViewNames::WheelPopup, {.tapFaderToClose = false});
    ASSERT_TRUE(Sees(ViewNames::RewardPopup));
    EXPECT_EQ(CountClaimed(), 2);
    // Any change proves the payment: the two prizes add 0, 20, 100 or 120 gold, and none of these
    // makes up for the 50.
    EXPECT_TRUE(RunUntil([] { return Gold() != 1250; })) << "it cost 50";
}

TEST_F(WheelPopupTest, StopsAfterFiveMoreTurnsAndMarksThePrize) {
    Open();
    View().Stop();
    const double start = Clock::Time();
    const Task<> turning = View().SpinToIndex(2);
    ASSERT_TRUE(RunUntil([] { return Find("selectedFan"); }));
    // Slot 2 lies at 2 * 45 = 90 degrees. Five full turns add 1800, and the wheel turns in the
    // negative direction, which gives -1890. The marker is turned by half a slot, 22.5 degrees.
    EXPECT_EQ(Find("rotator")->GetTransform()->GetLocalRotation(), -1890);
    EXPECT_GE(Clock::Time() - start, 3.675);
    EXPECT_EQ(Find("selectedFan")->GetTransform()->GetLocalRotation(), -22.5f);
    // The marker can appear before the task is done, so the end of the task is awaited separately.
    EXPECT_TRUE(RunUntil([&] { return turning.IsDone(); }));
}

TEST_F(WheelPopupTest, LoadsANewWheelAtMidnight) {
    Open();
    Tap("buttonFree");
    TakePrize();
    // Day 0 is long past, so the server no longer counts the claimed slot as today's.
    server.Command("config", Json{{"players", {{mila, {{"today", {{"day", 0}}}}}}}}.ToText());
    // Puts the clock one second before midnight, so the popup passes it while the test waits.
    Main::RecordServerTime(TimeLeft::NextMidnight().Seconds() - 1);
    EXPECT_TRUE(RunUntil([] { return Wheel() && CountClaimed() == 0 && Find("buttonFree"); }));
}

TEST_F(WheelPopupTest, NewPlayersChooseATeamFirst) {
    // This flag is static and may have been set by an earlier test, which would keep the wheel
    // from opening by itself.
    WheelButton::firstTimeShown = false;
    SignIn("newcomer@practice.test");
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    Show(ViewNames::ChooseYourClass);
    ASSERT_TRUE(RunUntil([] { return Wheel() && Wheel()->readyToSpin; }));
    UIManager::Instance()->Hide(ViewNames::ChooseYourClass);
    // One frame gives the home page the chance to open the wheel. It must not do so, although the
    // wheel is ready, until the player has a verified team.
    Frame::Run();
    EXPECT_EQ(Seen(), ViewNames::HomeCentre);
    Profile().SetVerifiedTeam(Finish(StoreActions::TakeFreeTeam(901))->answer["id"].Text());
    EXPECT_TRUE(Sees(ViewNames::WheelPopup));
}

TEST_F(WheelPopupTest, OpensOncePerRunAndBelongsToOnePlayer) {
    WheelButton::firstTimeShown = false;
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    ASSERT_TRUE(Sees(ViewNames::WheelPopup));
    Tap("close");
    ASSERT_TRUE(Sees(ViewNames::HomeCentre));
    // The wheel was closed without a spin, so the alert still points to it, but the popup doesn't
    // open by itself again.
    EXPECT_TRUE(Find("wheel")->Find("alert")->IsActiveInTree());

    // The player changes while the home page stays open. The alert has to follow the new player's
    // wheel, which isn't ready.
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Wheel() && !Wheel()->readyToSpin; }));
    EXPECT_FALSE(Find("wheel")->Find("alert")->IsActiveInTree());
    Tap("wheel");
    ASSERT_TRUE(Sees(ViewNames::WheelPopup));
    EXPECT_EQ(TextOf("textUnavailable"), "Win the first match\nto spin");
    SignIn("player@practice.test");
    EXPECT_TRUE(Sees(ViewNames::HomeCentre)) << "the other player's wheel must close";
}

} // namespace
