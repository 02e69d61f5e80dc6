#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Marks the components that a BaseBoostrapScene switches on.
struct IBootstrapLauncher {
    virtual ~IBootstrapLauncher() = default;
};

/// Begins the life of a scene once the player's data is there: until then its launchers, the components that
/// do something, are switched off in the layout.
class BaseBoostrapScene : public Component {
protected:
    void OnFirstFrame() override;

    virtual std::vector<Component*> GetLaunchers() = 0;
    /// Prepares the scene before its launchers run.
    virtual void EnsureMain();

private:
    Routine RunBootstrap();
};
