#pragma once

#include "engine/core/Component.h"

/// Hides a part of a screen that isn't open to the player, and lets touches through to what lies behind.
class LockedComponent : public Component {
protected:
    void OnCreated() override;
};
