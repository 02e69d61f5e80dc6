#pragma once

class TimeLeft;
struct Date;

/// "Ends in 2d 3h", and once it is over that it has ended: for whatever a mode opens for a while.
void ShowEventTime(TimeLeft& timeLeft, const Date& end);
