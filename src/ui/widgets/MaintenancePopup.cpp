/*
 * Shows a maintenance message with a countdown that is recomputed each frame from a fixed
 * deadline.
 */
#include "ui/widgets/MaintenancePopup.h"

#include "app/util/FormatUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(MaintenancePopup, Component) {
    FIELDS(textMessage, textRemain);
}

void MaintenancePopup::Show(const Date& end, const std::string& message) {
    textMessage->SetText(message);
    // Converts the end date to a time on the clock that OnFrame reads.
    endTime = Clock::RealTime() + static_cast<double>((end.milliseconds - Date::Now().milliseconds) / 1000);
    OnFrame();
}

void MaintenancePopup::OnFrame() {
    // Stops at zero once the deadline has passed; below one second the text is empty.
    const int remaining = static_cast<int>(std::max(endTime - Clock::RealTime(), 0.0));
    textRemain->SetText(remaining < 1 ? "" : FormatUtil::FormatClock(remaining, true));
}
