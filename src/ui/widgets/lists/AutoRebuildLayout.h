#pragma once

#include "engine/core/Component.h"

/// Makes the layout below its object anew after it was switched on, and once more for what came later, such
/// as pictures.
class AutoRebuildLayout : public Component {
public:
    /// Seconds between both.
    float delay = 0.15f;

protected:
    void OnEnabled() override { StartRoutine(RebuildRoutine()); }

private:
    Routine RebuildRoutine();
};
