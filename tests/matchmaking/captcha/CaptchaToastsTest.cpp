/*
 * Runs the number captcha and check-in captcha toasts against a simulated clock. Each test opens a
 * toast with Show, taps its buttons or lets time pass with Run, and then reads the outcome from
 * the local player's header data and from whether the view is still active. The failure count
 * lives in the profile and not in the toast, so it adds up when one toast follows another.
 */
#include "../../store/StoreTest.h"

#include "app/Installation.h"
#include "app/Main.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "matchmaking/captcha/NumberCaptchaData.h"
#include "models/LocalPlayerProfile.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

namespace {

class CaptchaToastsTest : public StoreTest {
protected:
    CaptchaToastsTest() {
        Clock::UseTestTime();
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        Scenes::Add("Here", [] {});
        Scenes::Start("Here");
        // The end of a ban is counted from the server's time, which this sets.
        Main::RecordServerTime(1000);
    }
    ~CaptchaToastsTest() override {
        Frame::Shutdown();
        Layout::ClearCache();
        Clock::UseDeviceTime();
    }

    void Show(const char* name, const Any& data = {}) {
        view = UIManager::Instance()->Show(name, {.layerType = LayerType::Toast, .initData = data});
        Run(0.1);
    }
    static void Run(double seconds) {
        // The margin of 0.001 keeps rounding errors in the sum from adding a frame: 0.1 s gives
        // exactly two frames of 0.05 s.
        for (double time = 0; time < seconds - 0.001; time += 0.05) Frame::Run(0.05);
    }
    /// The buttons that can be tapped, sorted by their numbers.
    std::vector<Button*> Numbers() const {
        auto found = view->GetObject()->GetComponentsInChildren<Button>();
        // NumberOn throws if a label holds no number, so this suits only toasts whose buttons all
        // carry one.
        std::ranges::sort(found, {}, &CaptchaToastsTest::NumberOn);
        return found;
    }
    static int NumberOn(const Button* button) {
        return std::stoi(button->GetComponentInChildren<Label>()->GetText());
    }
    static float PlaceOf(const Button* button) { return button->GetRectTransform()->GetAnchoredPosition().x; }
    static const LocalPlayerProfile::HeaderData& Header() {
        return LocalPlayerProfile::Instance()->GetHeaderData();
    }

    Ref<BaseUIView> view;
};

TEST_F(CaptchaToastsTest, TappingNumbersInOrderClearsFailuresAndBan) {
    LocalPlayerProfile::Instance()->SetFailStreak(2);
    // The server time is about 1000, so this ban is still running when the captcha is solved.
    LocalPlayerProfile::Instance()->SetDeviceBanSecExpired(5000);
    Show(ViewNames::ToastNumberCaptcha);
    const auto numbers = Numbers();
    ASSERT_EQ(numbers.size(), 5u);
    std::vector<float> places;
    std::ranges::transform(numbers, std::back_inserter(places), &CaptchaToastsTest::PlaceOf);
    std::ranges::sort(places);
    EXPECT_EQ(places, (std::vector<float>{-300, -150, 0, 150, 300}));
    for (Button* number : numbers) number->Click();
    EXPECT_EQ(Header().failStreak, 0);
    EXPECT_EQ(Header().deviceBanSecExpired, 0);
    Run(0.5);
    EXPECT_FALSE(view->IsActive());
}

TEST_F(CaptchaToastsTest, ThreeFailuresBanTheDevice) {
    const NumberCaptchaData data{.totalNumber = 3, .trialTimeout = 5};
    Show(ViewNames::ToastNumberCaptcha, data);
    const auto numbers = Numbers();
    // The indices follow the sorted numbers, so the second number is tapped before the first. The
    // taps after that mistake must not count as further failures.
    for (const std::size_t i : {1, 0, 2}) numbers.at(i)->Click();
    EXPECT_EQ(Header().failStreak, 1);
    Run(0.5);

    Show(ViewNames::ToastNumberCaptcha, data);
    EXPECT_EQ(Numbers().size(), 3u) << "the tapped buttons are shown again";
    // Show has already run 0.1 s, so this ends at 10.8 s and the next step at 11 s. The time has
    // to run out between the two.
    Run(10.7);
    EXPECT_EQ(Header().failStreak, 1) << "the time isn't up";
    Run(0.2);
    EXPECT_EQ(Header().failStreak, 2);
    EXPECT_EQ(Header().deviceBanSecExpired, 0);
    Run(0.5);

    Show(ViewNames::ToastNumberCaptcha, data);
    Run(20);
    EXPECT_EQ(Header().failStreak, 3);
    // The third failure in a row bans the device for 7200 seconds, which is two hours.
    EXPECT_EQ(Header().deviceBanSecExpired, Main::TrustedServerUnixTimeS() + 7200);
}

TEST_F(CaptchaToastsTest, CheckinToastClosesOnATapOrTimeout) {
    for (const bool isThere : {true, false}) {
        Show(ViewNames::ToastCheckinCaptcha);
        if (isThere) {
            // No frame runs between the two taps, so the toast has to cope with a second one and
            // still close.
            for (int i = 0; i < 2; ++i) view->GetObject()->GetComponentInChildren<Button>()->Click();
            Run(0.5);
        } else {
            // With the 0.1 s from Show this is 14.8 s, when the toast must still be open. At 15.5
            // s it must be gone.
            Run(14.7);
            EXPECT_TRUE(view->IsActive());
            Run(0.7);
        }
        EXPECT_FALSE(view->IsActive()) << isThere;
    }
}

} // namespace
