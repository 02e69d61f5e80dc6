#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Wait.h"

/// Delayed calls. If the owner of the callback is destroyed first, the call is dropped.
namespace Later {

/// Returns the call's number, for Cancel.
int Call(Wait wait, Callback<> action);
/// The same after `seconds` of game time; 0 means in the next frame.
int Call(double seconds, Callback<> action);
void Cancel(int number);

} // namespace Later
