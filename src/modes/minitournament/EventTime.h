#pragma once

class TimeLeft;
struct Date;

/// "Ends in 2d 3h", and once it is over that it has ended. For the mini tournament's button and its screen.
void ShowEventTime(TimeLeft& timeLeft, const Date& end);
