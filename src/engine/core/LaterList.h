#pragma once

#include "engine/core/Wait.h"

namespace Later {

/// For the frame: makes the calls that are due.
void Step(Wait::Point point);
void Clear();

} // namespace Later
