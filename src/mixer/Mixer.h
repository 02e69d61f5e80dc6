#pragma once

#include "mixer/Vexo2dBuilder.h"

/// The way to all figures of creatures.
namespace Mixer {

/// Reads what creatures are made of. Does nothing after the first time.
void Init();

/// None before Init, with a warning, and when that failed.
const Vexo2dBuilder* Builder();

} // namespace Mixer
