#pragma once

#include "mixer/Vexo2dBuilder.h"

/// Holds the builder of all creature figures.
namespace Mixer {

/// Loads the data for building creatures. Does nothing if called again.
void Init();

/// Null if Init has failed. Also null, with a warning, if Init hasn't been called.
const Vexo2dBuilder* Builder();

} // namespace Mixer
