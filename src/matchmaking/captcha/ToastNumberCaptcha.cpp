/*
 * Shows numbered buttons in random places and judges the order in which they're tapped.
 * OnBeforeShow resets the round and starts the countdown; each tap reaches OnNumberTapped, and the
 * last one or the timeout calls SetAnswer. The outcome goes to the local profile, to analytics
 * and, if a fallback API is configured, to the game server.
 */
#include "matchmaking/captcha/ToastNumberCaptcha.h"

#include "app/Main.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/util/CommonUtil.h"
#include "config/EnvironmentConfig.h"
#include "engine/core/Inside.h"
#include "engine/core/Random.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizedText.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"

#include <algorithm>
#include <numeric>

REFLECT(ToastNumberCaptcha, CaptchaToast) {
    FIELDS(hintText, sampleNumberButton);
}

/// Counts consecutive failures, and bans the device if there are too many.
static void RecordOutcome(bool isRight) {
    using namespace GameConstants::NumberCaptcha;
    const auto profile = LocalPlayerProfile::Instance();
    AnalyticManager::AddTrackEvent(AnalyticsEvents::LocalCaptcha("number", isRight ? "ok" : "failed"));
    if (isRight) {
        profile->SetDeviceBanSecExpired(0);
        profile->SetFailStreak(0);
        return;
    }
    profile->SetFailStreak(profile->GetHeaderData().failStreak + 1);
    // Only a right answer resets the streak here, so once it has reached FailStreakToBan, each
    // further failure bans the device anew, for DeviceBanSec from now.
    if (profile->GetHeaderData().failStreak < FailStreakToBan) return;
    AnalyticManager::AddTrackEvent(AnalyticsEvents::LocalBan("failed-number-captcha"));
    profile->SetDeviceBanSecExpired(Main::TrustedServerUnixTimeS() + DeviceBanSec);
}

void ToastNumberCaptcha::OnBeforeShow(const NumberCaptchaData& data) {
    totalNumber = data.totalNumber;
    lastTapNumber = 0;
    isCorrect = true;
    hintText->SetTokens({totalNumber});
    ShowNumbers(totalNumber);
    const int seconds = std::max(data.trialTimeout, 10);
    constexpr float extraSeconds = 0.9f;
    constexpr int maxOffset = 100;
    StartCountdown(static_cast<float>(seconds) + extraSeconds, maxOffset);
}

void ToastNumberCaptcha::ShowNumbers(int count) {
    constexpr float distance = 150; // between the middles of two buttons
    // The places are counted from the middle one, which is 0.
    std::vector<int> freePlaces(static_cast<std::size_t>(count));
    // Five buttons get the places -2 to 2, so x runs from -300 to 300; four get -2 to 1, so x runs
    // from -300 to 150.
    std::iota(freePlaces.begin(), freePlaces.end(), -(count / 2));
    const auto setUpButton = [&](Button& button, int index) {
        const auto chosen = freePlaces.begin() + Random::Int(0, static_cast<int>(freePlaces.size()));
        auto* rect = button.GetRectTransform();
        rect->SetAnchoredPosition({static_cast<float>(*chosen) * distance, 0});
        rect->SetLocalRotation(static_cast<float>(Random::Int(0, 360)));
        freePlaces.erase(chosen);

        const int number = index + 1;
        Inside<Label>(button).SetText(std::to_string(number));
        // numberPools keeps its buttons for later rounds, and a handler left from an earlier one
        // would count a tap twice.
        button.onClick.Clear();
        button.onClick.Add(this, [this, number] { OnNumberTapped(number); });
    };
    CommonUtil::ShowCachedViews(sampleNumberButton, count, numberPools, setUpButton);
}

void ToastNumberCaptcha::OnNumberTapped(int number) {
    // One step down is enough to fail: with 2, 1, 3, the 1 clears isCorrect for good, though the
    // result comes only after the last tap.
    if (number < lastTapNumber) isCorrect = false;
    lastTapNumber = number;
    numberPools[static_cast<std::size_t>(number - 1)]->GetObject()->SetActive(false);
    totalNumber--;
    if (totalNumber == 0) SetAnswer(isCorrect);
}

void ToastNumberCaptcha::SetAnswer(bool isRight) {
    // The last tap and the timeout can both get here; only the first counts, or one round could
    // add two failures.
    const bool isFirstAnswer = Close();
    if (!isFirstAnswer) return;
    RecordOutcome(isRight);
    if (EnvironmentConfig::CaptchaFallbackAPI.empty()) return;
    const std::string userId = GameServerAPI::Store()->GetLoginData()->userId;
    GameServerAPI::Dispatch(StoreActions::SubmitCaptchaFallback(userId, isRight ? 1 : 0));
}
