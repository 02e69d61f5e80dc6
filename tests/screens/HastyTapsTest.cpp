#include "SignedIn.h"
#include "engine/stage/Stage.h"
#include "engine/ui/InputField.h"
#include "ui/goods/InventoryViewData.h"
#include "ui/goods/StickerView.h"
#include "ui/widgets/choices/CommonPromt.h"

#include <thread>

namespace {

/// Mila taps on and on, whatever becomes of it.
class HastyTapsTest : public SignedIn {
protected:
    static constexpr int speed = 6; ///< of frames, compared with the server

    HastyTapsTest() { Prepare(); }

    void Prepare() const {
        server.Command("reset", "{}");
        const Json purse{{"gold", 90'000}, {"dust", 90'000}, {"gem", 90'000}, {"zlt_in", 500}};
        server.Command("config", Json{{"players", {{mila, {{"currencies", purse}}}}}}.ToText());
        Finish(StoreActions::GetRemoteConfig(server.Address() +
                                             "/content/vexo-app-config-base-production.json"));
        Finish(StoreActions::GetCurrencies());
    }
    void LetAnswersTake(double seconds) const {
        const Json delay{{"path", "/v1/"}, {"do", "delay"}, {"seconds", seconds / speed}, {"times", 1000}};
        server.Command("faults", delay.ToText());
    }
    static void Hammer(Vec2 place, double tapsPerSecond, int taps) {
        constexpr int framesPerSecond = 60;
        const int pause = static_cast<int>(framesPerSecond / tapsPerSecond);
        Clock::UseTestTime(Clock::UtcMilliseconds());
        auto end = std::chrono::steady_clock::now();
        for (int frame = 0; frame < taps * pause; ++frame) {
            if (frame % pause == 0) {
                for (const auto type : {InputEvent::Type::PointerDown, InputEvent::Type::PointerUp})
                    Stage::Inject({.type = type, .finger = 1, .position = place});
            }
            Frame::Run(1.0 / framesPerSecond);
            end += std::chrono::microseconds(1'000'000 / framesPerSecond / speed);
            std::this_thread::sleep_until(end);
        }
        Clock::UseDeviceTime();
    }

    static void OpenBench() {
        Show(ViewNames::Inventory, {.initData = InventoryViewData{.tab = "Gear"}});
        RunUntil([] { return Find("icon"); });
        Tap("Craft");
    }
    static void ChooseSticker() {
        Show(ViewNames::Shop);
        const StickerView* sticker = nullptr;
        EXPECT_TRUE(
            RunUntil([&] { return (sticker = Find("window")->GetComponentInChildren<StickerView>()); }));
        Tap("tabs/Stickers");
        for (int i = 0; i < 50; ++i) Frame::Run(0.02);
        Hands::Tap(PlaceOf(*sticker->GetObject()));
        EXPECT_TRUE(Sees(ViewNames::ShopConfirm));
    }
};

TEST_F(HastyTapsTest, PayOnce) {
    const struct {
        void (*open)();
        const char* button;
        const char* path;
        const char* end; ///< what is seen, and no further question
    } cases[] = {{&OpenBench, "buttonCraft", "/v1/user-gears/craft", ViewNames::RewardPopup},
                 {&ChooseSticker, "buttonPay", "/v1/shop/stickers/players/me/buy-sticker", ViewNames::Shop}};
    for (const auto& [open, button, path, end] : cases) {
        for (const double tapsPerSecond : {2, 4, 8}) {
            for (const double answer : {0.1, 0.7}) {
                SCOPED_TRACE(testing::Message() << button << " " << tapsPerSecond << " " << answer);
                Prepare();
                open();
                RunUntil([] { return !EventSystem::IsPaused(); });
                LetAnswersTake(answer);
                Hammer(PlaceOf(*Find(button)), tapsPerSecond, static_cast<int>(3 * tapsPerSecond));
                EXPECT_TRUE(RunUntil([&] { return CountAsked(path) > 0; }) && Sees(end));
                EXPECT_EQ(CountAsked(path), 1);
                UIManager::Instance()->HideAll(true);
            }
        }
    }
}

/// Only what lies where the page was opened has to wait.
TEST_F(HastyTapsTest, UseANewPageAtOnce) {
    const auto open = [] {
        Hands::Tap({10, 10});
        UIManager::Instance()->Show(ViewNames::Withdraw, {.initData = std::string("zlt")});
    };
    const auto amount = [] { return Find("inputAmount")->GetComponent<InputField>()->GetText(); };
    open();
    Frame::Run(0.01);
    Hammer(PlaceOf(*Find("sliderAmount")) + Vec2(320, 0), 5, 8);
    EXPECT_EQ(amount(), "6") << "two came before anybody could have seen it";
    UIManager::Instance()->HideAll(true);

    open();
    Frame::Run(0.01);
    Hammer(PlaceOf(*Find("inputAmount")), 5, 3);
    Type("9");
    EXPECT_EQ(amount(), "9");
}

/// Nobody has to rest before he leaves, also from a page with prices.
TEST_F(HastyTapsTest, CloseOnePageAfterAnother) {
    for (const char* page : {ViewNames::Guild, ViewNames::GuildDonation})
        Show(page, {.queueType = LayerQueueType::FreezeAllOthers});
    Hammer(PlaceOf(*Find("close")), 2, 2);
    EXPECT_EQ(Seen(), "");

    Show(ViewNames::CommonPromt, {.initData = CommonPromtData{.closable = true, .title = "Name"}});
    Show(ViewNames::InputPrice);
    Hammer(PlaceOf(*Find("buttonClose")), 2, 2);
    EXPECT_EQ(Seen(), "");
}

/// A question that comes back after each answer, as without a connection.
TEST_F(HastyTapsTest, TryAgainAndAgain) {
    for (const bool triesAgain : {true, false}) {
        int tries = 0;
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
        Hammer(PlaceOf(*Find("ok")), 2.5, 6);
        EXPECT_EQ(tries, triesAgain ? 6 : 1);
        UIManager::Instance()->HideAll(true);
    }
}

} // namespace
