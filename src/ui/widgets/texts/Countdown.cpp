/*
 * Writes the remaining seconds to a label from a routine that wakes once a second.
 */
#include "ui/widgets/texts/Countdown.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(Countdown, Component) {
    OPTIONAL(label, value);
}

void Countdown::StartCountDown(float milliseconds) {
    // A countdown that is still running would also subtract from the shared value, and make it
    // fall twice as fast.
    StopRoutines();
    currCountdownValue = milliseconds;
    StartRoutine(Run());
}

Routine Countdown::Run() {
    while (currCountdownValue > 0) {
        CommonExtensions::SetText(value, fmt::format("{}s", std::nearbyint(currCountdownValue / 1000)));
        co_await Seconds(1);
        currCountdownValue -= 1000;
    }
}
