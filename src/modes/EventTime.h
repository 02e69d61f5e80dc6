#pragma once

class TimeLeft;
struct Date;

/// Shows the remaining time of an event, such as "Ends in 2d 3h", or that it has ended.
void ShowEventTime(TimeLeft& timeLeft, const Date& end);
