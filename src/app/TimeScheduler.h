#pragma once

#include "engine/core/Callback.h"

#include <string>
#include <string_view>

/// What happens to running timers when another one with the same name is scheduled.
enum class TimeScheduleMode {
    Stack,      ///< they keep running
    CleanOld,   ///< they are cancelled
    TriggerOld, ///< they are called at once instead of later
};

/// Timers in game time, which are cancelled when their scene ends. Those without a name share the empty name.
namespace TimeScheduler {

/// Calls `action` after `seconds`, but never before the next frame. Returns the timer's number for Cancel.
int Schedule(Callback<> action, double seconds, std::string_view eventName = "",
             TimeScheduleMode mode = TimeScheduleMode::Stack);
void Cancel(int timer);
void RemoveByName(std::string_view eventName, bool callThem);

} // namespace TimeScheduler
