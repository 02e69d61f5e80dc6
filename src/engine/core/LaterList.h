#pragma once

#include "engine/core/Wait.h"

namespace Later {

/// Makes the calls that are due at this point of the frame.
void Step(Wait::Point point);
void Clear();

} // namespace Later
