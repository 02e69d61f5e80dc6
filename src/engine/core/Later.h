#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Wait.h"

/// Calls that are made later, unless their owner is gone by then.
namespace Later {

/// The result is the call's number for Cancel.
int Call(Wait wait, Callback<> action);
/// The same after so many seconds of the game. With none, in the next frame.
int Call(double seconds, Callback<> action);
void Cancel(int number);

} // namespace Later
