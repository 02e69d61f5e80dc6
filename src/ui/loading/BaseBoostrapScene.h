#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Marks components that a BaseBoostrapScene enables.
struct IBootstrapLauncher {
    virtual ~IBootstrapLauncher() = default;
};

/// Starts a scene once the store is initialised: it then enables the launchers, the components that make the
/// scene work. They must be disabled in the layout.
class BaseBoostrapScene : public Component {
protected:
    void OnFirstFrame() override;

    virtual std::vector<Component*> GetLaunchers() = 0;
    /// Prepares the scene before its launchers are enabled.
    virtual void EnsureMain();

private:
    Routine RunBootstrap();
};
