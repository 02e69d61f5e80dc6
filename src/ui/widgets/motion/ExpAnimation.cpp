/*
 * Counts experience up in a coroutine and shows it as a bar and a level label. Init sets the state
 * that the coroutine works on, so it must come before RunAnimation. currentExp is a running total
 * from which the level and the bar's share are derived. The level is updated before the bar,
 * because it decides the bar's range.
 */
#include "ui/widgets/motion/ExpAnimation.h"

#include "app/constants/LevelTable.h"
#include "app/util/CommonExtensions.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "localization/LocText.h"

REFLECT(ExpAnimation, Component) {
    OPTIONAL(expBar, tmpLevel);
    FIELDS(duration);
}

ExpAnimation::Range ExpAnimation::GetRange() const {
    return {LevelTable::GetTotalExp(currentLevel), LevelTable::GetTotalExp(currentLevel + 1)};
}

void ExpAnimation::Init(int current, int gained, float seconds, bool run, float delay,
                        Callback<> onComplete) {
    duration = seconds;
    currentExp = current;
    nextExp = current + gained;
    UpdateLevel();
    UpdateBar();
    if (run) RunAnimation(delay, std::move(onComplete));
}

void ExpAnimation::RunAnimation(float delay, Callback<> onComplete) {
    // Two runs would both advance currentExp, so the earlier one ends first.
    StopRoutines();
    StartRoutine(Run(delay, std::move(onComplete)));
}

Routine ExpAnimation::Run(float delay, Callback<> onComplete) {
    co_await Seconds(std::max(delay, 0.1f));
    while (currentExp < nextExp) {
        co_await NextFrame();
        const Range range = GetRange();
        constexpr float framesPerSecond = 60; // at other rates, a level takes more or less than `duration`
        // A level of 600 points with a duration of 2 s gives 600 / 60 / 2 = 5 points per frame.
        // The minimum of 1 below keeps the loop going when a small level's step is cut to 0.
        const float step =
            static_cast<float>(range.end - range.begin) / framesPerSecond / std::max(duration, 0.01f);
        currentExp = std::min(nextExp, currentExp + std::max(static_cast<int>(step), 1));
        if (range.end == range.begin) currentExp = nextExp; // there's no higher level
        UpdateBar();
        const bool hasReachedLevel = currentExp >= range.end;
        if (hasReachedLevel) {
            // Leaves the filled bar on screen for a moment before it restarts in the next level's
            // range.
            co_await Seconds(0.1);
            UpdateLevel();
            UpdateBar();
        }
    }
    onComplete();
}

void ExpAnimation::UpdateLevel() {
    currentLevel = LevelTable::GetLevelForExp(currentExp);
    CommonExtensions::SetText(tmpLevel, LocText::Format(TextKeys::ShortLevel, {currentLevel}));
}

void ExpAnimation::UpdateBar() {
    if (!expBar) return;
    const Range range = GetRange();
    const auto gained = static_cast<float>(currentExp - range.begin);
    const auto needed = static_cast<float>(range.end - range.begin);
    // An empty range shows a full bar instead of dividing by zero.
    expBar->SetValueSilently(needed > 0 ? gained / needed : 1);
}
