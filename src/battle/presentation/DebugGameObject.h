#pragma once

#include "engine/core/Component.h"

#include <string>

/// What stands in the place of something that can't be shown: its name, so that nobody wonders who is
/// missing.
class DebugGameObject : public Component {
public:
    /// The name hangs on the only child, as a figure would.
    static SceneObject* Create(const std::string& name);

protected:
    /// Can also be read on the side whose fighters are mirrored.
    void OnFirstFrame() override;
};
