/*
 * Taps and presses Return as fast as an impatient player, and checks that a payment is sent once,
 * that no price is paid before it was shown, and that rapid taps still close harmless pages.
 * Hammer runs frames faster than real time while it sends the input, and DelayAnswers scales the
 * server's delays to match. In the payment tests, a name selects a Payment, Open resets the server
 * and shows its page, and CountPaid reads the server's log. Prices are changed after Open, so that
 * the page still shows the old one.
 */
#include "SignedIn.h"
#include "economy/wheel/WheelService.h"
#include "engine/stage/Stage.h"
#include "engine/ui/InputField.h"
#include "modes/tournaments/TournamentCreateViewData.h"
#include "store/actions/GuildActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "ui/creatures/GuildVexoView.h"
#include "ui/goods/GearView.h"
#include "ui/goods/InventoryViewData.h"
#include "ui/goods/RewardPopupData.h"
#include "ui/goods/ShopConfirmData.h"
#include "ui/goods/StickerView.h"
#include "ui/widgets/choices/CommonPromt.h"

#include <thread>

namespace {

/// The player keeps tapping quickly, whatever happens on screen.
class HastyTapsTest : public SignedIn {
protected:
    static constexpr int speed = 6; ///< how much faster the client's time runs than the server's

    HastyTapsTest() { Prepare(); }

    void Prepare() const {
        // Comes first, because it would undo the settings that follow. The purse is large, so that
        // a missing payment isn't due to a lack of money.
        server.Command("reset", "{}");
        const Json purse{
            {"gold", 90'000}, {"dust", 90'000}, {"gem", 90'000}, {"zlt_in", 5000}, {"zlt_ex", 500}};
        server.Command("config", Json{{"players", {{mila, {{"currencies", purse}}}}}}.ToText());
        // The client still has the data from before the reset, so it reads the configuration and
        // the currencies again.
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
        Finish(StoreActions::GetCurrencies());
    }
    void DelayAnswers(double seconds) const {
        // Hammer lets client time run six times as fast, so the server waits a sixth: 0.6 seconds
        // for the player are 0.1 for the server. The count of 1000 covers the requests of a whole
        // round.
        const Json delay{{"path", "/v1/"}, {"do", "delay"}, {"seconds", seconds / speed}, {"times", 1000}};
        server.Command("faults", delay.ToText());
    }
    /// Taps `place` or, without one, presses the Return key.
    static void Hammer(std::optional<Vec2> place, double tapsPerSecond, int taps) {
        constexpr int framesPerSecond = 60;
        // Frames from one tap to the next, rounded down: 30 for 2 taps per second, 15 for 4, and 7
        // for 8, since 60 / 8 is 7.5.
        const int pause = static_cast<int>(framesPerSecond / tapsPerSecond);
        Clock::UseTestTime(Clock::UtcMilliseconds());
        auto end = std::chrono::steady_clock::now();
        for (int frame = 0; frame < taps * pause; ++frame) {
            if (frame % pause == 0 && place) {
                for (const auto type : {InputEvent::Type::PointerDown, InputEvent::Type::PointerUp})
                    Stage::Inject({.type = type, .finger = 1, .position = *place});
            } else if (frame % pause == 0) {
                for (const auto type : {InputEvent::Type::KeyDown, InputEvent::Type::KeyUp})
                    Stage::Inject({.type = type, .key = Key::Return});
            }
            Frame::Run(1.0 / framesPerSecond);
            // A frame lasts 1,000,000 / 60 / 6 = 2777 microseconds of real time. Adding to a fixed
            // end instead of sleeping for that long keeps a slow frame from delaying the ones
            // after it.
            end += std::chrono::microseconds(1'000'000 / framesPerSecond / speed);
            std::this_thread::sleep_until(end);
        }
        // Tests wait for the server afterwards, so time must pass normally again.
        Clock::UseDeviceTime();
    }
};

/// A button that pays for something.
struct Payment {
    const char* path; ///< path of the request that pays
    std::function<void()> open;
    const char* button;
    /// Changes the price on the server. Empty if the server doesn't set the price.
    std::function<void()> reprice = {};
    /// Reads the new price. Only set if the page itself shows the price.
    ActionPtr (*read)() = nullptr;
};

class HastyPaymentTest : public HastyTapsTest, public testing::WithParamInterface<const char*> {
protected:
    void Change(const Json& world) const { server.Command("config", world.ToText()); }
    void ChangeMila(const Json& about) const { Change({{"players", {{mila, about}}}}); }
    long CountPaid() const {
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        // A GET on the same path merely reads, so it isn't counted.
        return std::ranges::count_if(log.Items(), [&](const Json& one) {
            return one["method"].Text() != "GET" && one["path"].Text() == payment.path;
        });
    }
    /// Opens the page, waits until the button can be pressed, and returns its position.
    Vec2 Open() const {
        // Tests open a page several times, and each round needs an empty log and a full purse.
        Prepare();
        payment.open();
        const Selectable* button = nullptr;
        const auto isReady = [&] {
            // Looked up anew at each attempt, because the button may not exist until the page has
            // loaded its data.
            const SceneObject* place = Find(payment.button);
            button = place ? place->GetComponentInChildren<Selectable>() : nullptr;
            return button && button->IsUsable() && !EventSystem::IsPaused();
        };
        // Throws because ASSERT_TRUE can't be used in a function that returns a value.
        if (!RunUntil(isReady)) throw std::runtime_error(std::string(payment.button) + " can't be pressed");
        // Return presses the selected object, which the test without a tap position relies on.
        EventSystem::Select(button->GetObject());
        return PlaceOf(*button->GetObject());
    }

    template <class Card, class F>
    static void TapCard(F isMeant) {
        const SceneObject* found = nullptr;
        const auto find = [&] {
            for (const Card* card :
                 UIManager::Instance()->GetCurrentView()->GetComponentsInChildren<Card>()) {
                // Cards that aren't visible can't be tapped. If several match, the last one is
                // taken.
                if (card->GetObject()->IsActiveInTree() && isMeant(*card)) found = card->GetObject();
            }
            return found && !EventSystem::IsPaused();
        };
        ASSERT_TRUE(RunUntil(find));
        Hands::Tap(PlaceOf(*found));
        Frame::Run(0.01);
    }
    void SetArtifact(int price) const {
        const Json gold{{"id", "gold"}, {"amount", price}}, tokens{{"id", "zlt"}, {"amount", price}};
        // Dividing the seconds since 1970 by the 86,400 of a day gives the number of today, to
        // which todayUsed then refers.
        const Json bug{{"id", "bug"},
                       {"level", 1},
                       {"amount", 7},
                       {"todayUsed", 10},
                       {"usedOn", std::time(nullptr) / 86400},
                       {"upgradeFee", gold},
                       {"rechargeFee", tokens}};
        ChangeMila({{"artifacts", Json::List({bug})}});
    }
    void OpenArtifact(const char* question) const {
        // The page opens with 100, so the 900 and 200 set later by reprice are really different
        // prices.
        SetArtifact(100);
        Finish(StoreActions::Artifact_GetList());
        Show(ViewNames::Inventory);
        Tap(question);
    }

    // Kept in the fixture because some of the functions need its methods through this. The keys
    // are the parameters of the tests, and the values follow the order of Payment's fields: path,
    // open, button, reprice and read.
    const std::map<std::string, Payment> payments{
        {"Craft",
         {"/v1/user-gears/craft",
          [] {
              Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Gear"}});
              RunUntil([] { return Find("icon"); });
              Tap("Craft");
          },
          "buttonCraft"}},
        {"Gears",
         {"/v1/user-gears/upgrade",
          [] {
              Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Gear"}});
              RunUntil([] { return Find("icon"); });
              Tap("Upgrade");
              for (const char* id : {"gear-1", "gear-2"})
                  TapCard<GearView>(
                      [&](const auto& card) { return card.GetData() && card.GetData()->id == id; });
          },
          "buttonUpgrade"}},
        {"Loan",
         {"/v1/guild/vexos/support",
          [this] {
              Finish(StoreActions::Guild_CheckUserGuild(mila));
              Show(ViewNames::GuildVault);
              TapCard<GuildVexoView>([](const auto& card) { return card.GetData().fighterID == 401; });
              EXPECT_TRUE(Sees(ViewNames::GuildVexoConfirm));
          },
          "buttonSubmit"}},
        {"Sticker",
         {"/v1/shop/stickers/players/me/buy-sticker",
          [] {
              Show(ViewNames::Shop);
              const StickerView* sticker = nullptr;
              EXPECT_TRUE(RunUntil([&] {
                  sticker = Find("window")->GetComponentInChildren<StickerView>();
                  return sticker != nullptr;
              }));
              Tap("tabs/Stickers");
              // Fifty frames of 0.02 seconds give the shelves one second to stop scrolling. Before
              // that, PlaceOf would return a position that the sticker is about to leave.
              for (int i = 0; i < 50; ++i) Frame::Run(0.02);
              Hands::Tap(PlaceOf(*sticker->GetObject()));
              EXPECT_TRUE(Sees(ViewNames::ShopConfirm));
          },
          "buttonPay",
          [this] {
              Json stickers = Json::List();
              const Json known = Finish(StoreActions::GetShopStickers())->answer;
              for (Json one : known["items"].Items()) {
                  // Derived from the price that the server gave, so the new one is certain to
                  // differ.
                  one.Set("price", one["price"].Integer() + 10);
                  stickers.Add(one);
              }
              Change({{"economy", {{"stickers", stickers}}}});
          }}},
        {"Booster",
         {"/v1/user-booster/buy",
          [] {
              Finish(StoreActions::GetChests());
              Finish(StoreActions::GetChestBooster());
              Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
              Tap("chest2");
              Tap("offer");
              EXPECT_TRUE(Sees(ViewNames::ShopConfirm));
          },
          "buttonPay",
          [this] {
              Change({{"economy", {{"boosterPrice", {{"id", "gem"}, {"amount", 90}}}}}});
          }}},
        {"Upgrade",
         {"/v1/user-artifacts/upgrade", [this] { OpenArtifact("buttonUpgrade"); }, "buttonUpgrade",
          [this] { SetArtifact(900); }, &StoreActions::Artifact_GetList}},
        {"Recharge",
         {"/v1/user-artifacts/recharge", [this] { OpenArtifact("buttonRecharge"); }, "buttonPay",
          [this] { SetArtifact(200); }}},
        {"Pass",
         {"/v1/season/user-battle-pass/buy",
          [] {
              Finish(StoreActions::BattlePass_Get());
              Show(ViewNames::BuyBattlePass);
          },
          "buttonSubmit",
          [this] {
              Json passes = Json::List();
              for (const int price : {0, 90}) {
                  passes.Add(Json{{"type", price ? "premium" : "normal"},
                                  {"cost", {{"id", "gem"}, {"amount", price}}},
                                  {"rewards", Json::Object()}});
              }
              Change({{"season", {{"passes", passes}}}});
          },
          &StoreActions::BattlePass_Get}},
        {"Spin",
         {"/v1/wheel/me",
          [this] {
              Finish(StoreActions::Quest_GetList()); // starts the player's day on the server
              // With a spin already recorded for today, the page offers the button with costs.
              // Forget then drops what the service knows from an earlier round.
              ChangeMila({{"today", {{"wheel", Json::List({0})}}}});
              WheelService::Instance()->Forget();
              Show(ViewNames::WheelPopup, {.tapFaderToClose = false});
          },
          "buttonCosts",
          [this] {
              const Json gold{{"id", "gold"}, {"amount", 900}};
              Change({{"economy", {{"spinCosts", Json::List({gold})}}}});
          }}},
        {"Coliseum",
         {"/v1/players/me/matches/new-arena/session",
          [] {
              Finish(StoreActions::ColiseumCheck());
              Show(ViewNames::Coliseum);
          },
          "buttonEnter",
          [this] {
              // Here no price is set: it follows from the number of sessions that the player has
              // had today.
              ChangeMila({{"today", {{"counts", {{"normal", 1}}}}}});
          },
          &StoreActions::ColiseumCheck}},
        {"Tournament",
         {"/v1/user-created-tournaments",
          [] {
              Tournament cup;
              cup.name = cup.description = "Fog Cup";
              cup.rewardSchema = {{1, 1, 100, 100}};
              Show(ViewNames::TournamentCreate, {.initData = TournamentCreateViewData{cup}});
          },
          "buttonSubmit"}},
        {"Conversion",
         {"/v1/players/me/currencies/convert",
          [] {
              Show(ViewNames::CurrencyConvert, {.initData = std::string("zlt")});
              Find("inputAmount")->GetComponent<InputField>()->SetText("10");
          },
          "buttonConvert"}},
        {"Withdrawal",
         {"/v1/portal/users/me/withdraw-tokens",
          [] {
              Show(ViewNames::Withdraw, {.initData = std::string("zlt")});
              Find("inputAmount")->GetComponent<InputField>()->SetText("10");
          },
          "buttonWithdraw"}},
    };
    // Declared after payments, because members are initialised in this order. An unknown name
    // makes at() throw.
    const Payment& payment = payments.at(GetParam());
};

TEST_P(HastyPaymentTest, PaysOnce) {
    for (const double tapsPerSecond : {2, 4, 8}) {
        // A delay of 0.1 ends before the next tap even at the highest speed, where 7 frames take
        // about 0.117 seconds. One of 0.7 spans about six such taps.
        for (const double answer : {0.1, 0.7}) {
            SCOPED_TRACE(testing::Message() << tapsPerSecond << " " << answer);
            const Vec2 button = Open();
            DelayAnswers(answer);
            Hammer(button, tapsPerSecond, static_cast<int>(3 * tapsPerSecond));
            // Waits for the first payment to arrive, so that a slow request isn't mistaken for
            // none.
            EXPECT_TRUE(RunUntil([this] { return CountPaid() > 0; }));
            EXPECT_EQ(CountPaid(), 1);
            UIManager::Instance()->HideAll(true);
        }
    }
}

/// Tests payments whose price can change on the server.
class RepricedPaymentTest : public HastyPaymentTest {};

TEST_P(RepricedPaymentTest, NeverPaysAPriceThatWasNotShown) {
    for (const double tapsPerSecond : {2, 4, 8}) {
        for (const double answer : {0.1, 0.3, 0.7}) {
            SCOPED_TRACE(testing::Message() << tapsPerSecond << " " << answer);
            const Vec2 button = Open();
            // Must happen while the page is open, but before answers are delayed, since the
            // function for stickers asks the server for the current prices.
            payment.reprice();
            DelayAnswers(answer);
            Hammer(button, tapsPerSecond, static_cast<int>(4 * tapsPerSecond));
            EXPECT_EQ(CountPaid(), 0);
            UIManager::Instance()->HideAll(true);
        }
    }
}

/// Tests payments on pages that show the price themselves, and may first show an outdated one.
class PagePriceTest : public HastyPaymentTest {};

TEST_P(PagePriceTest, NeverPaysAPriceThatHasJustChanged) {
    for (const int taps : {1, 4}) {
        SCOPED_TRACE(taps);
        const Vec2 button = Open();
        payment.reprice();
        // The new price reaches the page now, directly before the first tap, so the player can't
        // have read it.
        Finish(payment.read());
        Hammer(button, 4, taps);
        // Gives a payment that is still under way up to half a second to reach the server; without
        // that, a count of 0 would prove little.
        for (int i = 0; i < 100; ++i) {
            MainThread::WaitForPost(0.005);
            Frame::Run(0.005);
        }
        EXPECT_EQ(CountPaid(), 0);
        UIManager::Instance()->HideAll(true);
    }
}

/// Return presses the selected button, wherever the player looks.
TEST_P(HastyPaymentTest, TheReturnKeyPaysNoMoreThanATap) {
    for (const bool isRepriced : {false, true}) {
        if (isRepriced && !payment.reprice) break;
        for (const double pressesPerSecond : {2, 8}) {
            SCOPED_TRACE(testing::Message() << isRepriced << " " << pressesPerSecond);
            Open();
            for (const double pause : {0.01, 0.6}) Frame::Run(pause); // the player reads the page
            if (isRepriced) payment.reprice();
            DelayAnswers(0.3);
            Hammer(std::nullopt, pressesPerSecond, static_cast<int>(4 * pressesPerSecond));
            EXPECT_TRUE(RunUntil([&] { return isRepriced || CountPaid() > 0; }));
            // The expected number is 1 for the old price and 0 after a change.
            EXPECT_EQ(CountPaid(), !isRepriced);
            UIManager::Instance()->HideAll(true);
        }
    }
}

// Names a case by its parameter instead of its index. Googletest allows letters, digits and
// underscores there.
constexpr auto nameOf = [](const auto& one) { return std::string(one.param); };
// Lists the keys of payments; an entry that is added there isn't tested until its name stands here
// as well.
INSTANTIATE_TEST_SUITE_P(, HastyPaymentTest,
                         testing::Values("Craft", "Gears", "Loan", "Sticker", "Booster", "Upgrade",
                                         "Recharge", "Pass", "Spin", "Coliseum", "Tournament", "Conversion",
                                         "Withdrawal"),
                         nameOf);
// These have a reprice; calling an empty std::function would throw.
INSTANTIATE_TEST_SUITE_P(, RepricedPaymentTest,
                         testing::Values("Sticker", "Booster", "Upgrade", "Recharge", "Pass", "Spin",
                                         "Coliseum"),
                         nameOf);
// These have a read; without one, the test would call a null pointer.
INSTANTIATE_TEST_SUITE_P(, PagePriceTest, testing::Values("Upgrade", "Pass", "Coliseum"), nameOf);

/// Rapid taps are only ignored at the place of the tap that opened the page.
TEST_F(HastyTapsTest, CanUseANewPageAtOnce) {
    const auto open = [] {
        Hands::Tap({10, 10});
        UIManager::Instance()->Show(ViewNames::Withdraw, {.initData = std::string("zlt")});
    };
    const auto amount = [] { return Find("inputAmount")->GetComponent<InputField>()->GetText(); };
    open();
    Frame::Run(0.01);
    // At 5 per second the taps come every 12 frames, so the first two fall at 0 and 0.2 seconds.
    // The other six each move the slider by one.
    Hammer(PlaceOf(*Find("sliderAmount")) + Vec2(320, 0), 5, 8);
    EXPECT_EQ(amount(), "6") << "the first two taps came before anybody could have seen the page";
    UIManager::Instance()->HideAll(true);

    open();
    Frame::Run(0.01);
    Hammer(PlaceOf(*Find("inputAmount")), 5, 3);
    Type("9");
    EXPECT_EQ(amount(), "9");
}

/// Rapid taps may close pages, even those with prices.
TEST_F(HastyTapsTest, CanCloseOnePageAfterAnother) {
    for (const char* page : {ViewNames::Guild, ViewNames::GuildDonation})
        Show(page, {.queueType = LayerQueueType::FreezeAllOthers});
    // Both pages have their close button at this place, so the second tap, half a second later,
    // meets the one beneath.
    Hammer(PlaceOf(*Find("close")), 2, 2);
    EXPECT_EQ(Seen(), "");

    Show(ViewNames::CommonPromt, {.initData = CommonPromtData{.closable = true, .title = "Name"}});
    Show(ViewNames::InputPrice);
    Hammer(PlaceOf(*Find("buttonClose")), 2, 2);
    EXPECT_EQ(Seen(), "");
}

/// After a payment, the price is visible again for a moment. From then on, rapid taps at the same place are
/// ignored, but they must still close the reward popup.
TEST_F(HastyTapsTest, CanCloseTheRewardPopup) {
    Show(ViewNames::InputPrice);
    const Vec2 place = PlaceOf(*Find("title"));
    Hammer(place, 2, 1);
    // Imitates the loading display of a payment, after which InputPrice is in front again.
    UIManager::Instance()->ShowLoading();
    UIManager::Instance()->HideLoading();
    Clock::UseTestTime(Clock::UtcMilliseconds()); // the popup measures how long it has been visible
    UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = RewardPopupData{}});
    EXPECT_EQ(Seen(), ViewNames::RewardPopup);
    Hammer(place, 2, 4);
    EXPECT_EQ(Seen(), ViewNames::InputPrice);
}

/// A tap beside a question about money closes it, unless the player was already tapping there when it opened.
TEST_F(HastyTapsTest, DontCloseAQuestionThatHasJustOpened) {
    const Vec2 beside(40, 40);
    Hands::Tap(beside);
    UIManager::Instance()->Show(ViewNames::ShopConfirm, {.initData = ShopConfirmData{.price = {"gem", 1}}});
    Hammer(beside, 2, 3);
    EXPECT_EQ(Seen(), ViewNames::ShopConfirm);
    RunUntil([] { return !EventSystem::IsPaused(); });
    Hammer(beside, 1, 1);
    EXPECT_EQ(Seen(), "");
}

/// The question returns after each answer, as it does without a connection.
TEST_F(HastyTapsTest, OnlyQuestionsAboutRetryingAcceptRapidTaps) {
    for (const bool triesAgain : {true, false}) {
        int tries = 0;
        // A std::function, since the lambda has to call itself. The question keeps references to
        // it and to tries, so HideAll must remove it before they go out of scope.
        std::function<void()> ask = [&] {
            const auto onAnswer = [&](bool) {
                ++tries;
                ask();
            };
            UIManager::Instance()->ShowConfirmPopup("", "Nobody answers.", onAnswer,
                                                    {.triesAgain = triesAgain});
        };
        ask();
        RunUntil([] { return !EventSystem::IsPaused(); });
        // Six taps, 24 frames apart. Without triesAgain the first one counts, and the returning
        // question ignores the rest, which come 0.4 seconds after each other.
        Hammer(PlaceOf(*Find("ok")), 2.5, 6);
        EXPECT_EQ(tries, triesAgain ? 6 : 1);
        UIManager::Instance()->HideAll(true);
    }
}

} // namespace
