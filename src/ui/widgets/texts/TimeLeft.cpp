/*
 * Turns a moment of server time into a countdown text. Show and Stop replace the pattern and the
 * counting flag together, and OnFrame then compares the clock with the number last shown.
 */
#include "ui/widgets/texts/TimeLeft.h"

#include "app/Main.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"

#include <algorithm>

REFLECT(TimeLeft, Component) {
    OPTIONAL(label);
    FIELDS(onEnded);
}

std::int64_t TimeLeft::SecondsUntil(const Date& moment) {
    // Rounded up: a fraction of a second still counts as time left.
    const std::int64_t left = moment.milliseconds - Main::ServerUnixTimeS() * 1000;
    // With 1 ms left, (1 + 999) / 1000 gives 1. A moment in the past is raised to 0.
    return std::max<std::int64_t>((left + 999) / 1000, 0);
}

Date TimeLeft::NextMidnight() {
    return FormatUtil::NextMidnight(Date::FromSeconds(Main::ServerUnixTimeS()));
}

void TimeLeft::Show(const Date& moment, std::string text) {
    end = moment;
    pattern = std::move(text);
    isCounting = true;
    UpdateText(SecondsUntil(end));
}

void TimeLeft::Stop(const std::string& text) {
    isCounting = false;
    pattern = text;
    UpdateText(0);
}

void TimeLeft::OnFrame() {
    if (!isCounting) return;
    const std::int64_t left = SecondsUntil(end);
    // The text is only rebuilt when the whole second changes, not in each frame.
    if (left != shownSeconds) UpdateText(left);
    if (left > 0) return;
    // Cleared before the event, so that a listener can call Show and its new countdown goes on.
    isCounting = false;
    onEnded();
}

void TimeLeft::UpdateText(std::int64_t seconds) {
    shownSeconds = seconds;
    if (!label) label = GetComponent<Label>();
    label->SetText(Letters::Replace(pattern, "{d}", FormatUtil::FormatDuration(seconds)));
}
