#pragma once

#include "engine/core/Component.h"

#include <string>

/// A placeholder for something that can't be shown. It shows the object's name, so that players and
/// developers see what is missing.
class DebugGameObject : public Component {
public:
    /// The name is on the only child, where a figure would be.
    static SceneObject* Create(const std::string& name);

protected:
    /// Turns the name around if its fighter is mirrored, so that it can be read.
    void OnFirstFrame() override;
};
