/*
 * Shows a message and the time left. Show turns the remaining seconds into a fixed end time, and
 * OnFrame works out the countdown from it anew, so uneven frames can't make it drift.
 */
#include "ui/widgets/texts/MaintenancePopup.h"

#include "app/util/FormatUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"

REFLECT(MaintenancePopup, Component) {
    FIELDS(textMessage, textBack, textRemain);
    METHODS(OnExit);
}

void MaintenancePopup::Show(double secondsLeft, const std::string& message) {
    constexpr double month = 31 * 86400;
    textMessage->SetText(message);
    // An end time of now makes OnFrame hide the countdown.
    endTime = Clock::RealTime() + (secondsLeft < month ? secondsLeft : 0);
    OnFrame();
}

void MaintenancePopup::OnExit() {
    Frame::Quit();
}

void MaintenancePopup::OnFrame() {
    // Cuts off fractions: 90.7 seconds count as 90, and 0.9 as none.
    const int remaining = static_cast<int>(std::max(endTime - Clock::RealTime(), 0.0));
    for (const auto& label : {textBack, textRemain}) label->GetObject()->SetActive(remaining > 0);
    textRemain->SetText(remaining < 1 ? "" : FormatUtil::FormatClock(remaining, true));
}
