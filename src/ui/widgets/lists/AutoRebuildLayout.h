#pragma once

#include "engine/core/Component.h"

/// Updates the layout below its object when the object is activated, and once more for content that arrives
/// later, such as pictures.
class AutoRebuildLayout : public Component {
public:
    /// Seconds between the two updates.
    float delay = 0.15f;

protected:
    void OnEnabled() override { StartRoutine(RebuildRoutine()); }

private:
    Routine RebuildRoutine();
};
