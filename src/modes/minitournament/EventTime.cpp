/*
 * Chooses between a running countdown and a fixed text; an event with zero seconds left already
 * counts as ended.
 */
#include "modes/minitournament/EventTime.h"

#include "localization/LocText.h"
#include "ui/widgets/texts/TimeLeft.h"

void ShowEventTime(TimeLeft& timeLeft, const Date& end) {
    static constexpr LocText::Text ends{"locid.minitour.ends", "Ends in {d}"},
        ended{"locid.minitour.ended", "Event ended"};
    TimeLeft::SecondsUntil(end) > 0 ? timeLeft.Show(end, ends()) : timeLeft.Stop(ended());
}
