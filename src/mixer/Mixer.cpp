/*
 * Keeps one builder for the whole program, loaded on request and handed out as a pointer that
 * callers must check for null.
 */
#include "mixer/Mixer.h"

#include "engine/core/Log.h"

namespace Mixer {

static bool initialized = false;
static std::optional<Vexo2dBuilder> builder;

void Init() {
    if (initialized) return;
    // Set before loading, so a failed load isn't tried again.
    initialized = true;
    builder = Vexo2dBuilder::Load("vexo-2d-v3-stuff");
}

const Vexo2dBuilder* Builder() {
    if (!initialized) Log::Warning("Mixer is not initialzed. Please call Mixer.Init() first!");
    return builder ? &*builder : nullptr;
}

} // namespace Mixer
