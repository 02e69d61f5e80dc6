#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <string_view>

/// What a new timer does to those of the same name that are still running.
enum class TimeScheduleMode {
    Stack,      ///< nothing
    CleanOld,   ///< cancels them
    TriggerOld, ///< calls them now, and then cancels them
};

/// Timers in seconds of the game that end with their scene. Timers without a name all share the empty one.
namespace TimeScheduler {

/// The result is the timer's number for Cancel. Even without seconds to wait it is called in a frame to come.
int Schedule(Callback<> action, double seconds, std::string_view eventName = "",
             TimeScheduleMode mode = TimeScheduleMode::Stack);
void Cancel(int timer);
void RemoveByName(std::string_view eventName, bool callThem);

} // namespace TimeScheduler
