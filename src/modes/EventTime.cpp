/*
 * Shows a countdown to an event's end, or a fixed text once it is over.
 */
#include "modes/EventTime.h"

#include "localization/LocText.h"
#include "ui/widgets/texts/TimeLeft.h"

void ShowEventTime(TimeLeft& timeLeft, const Date& end) {
    static constexpr LocText::Text ends{"locid.mode.ends", "Ends in {d}"};
    static constexpr LocText::Text ended{"locid.mode.ended", "Event ended"};
    // With exactly 0 seconds left, the event already counts as ended.
    if (TimeLeft::SecondsUntil(end) > 0) {
        timeLeft.Show(end, ends());
    } else {
        timeLeft.Stop(ended());
    }
}
