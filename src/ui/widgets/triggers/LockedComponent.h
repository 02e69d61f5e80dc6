#pragma once

#include "engine/core/Component.h"

/// A part of a screen that isn't there yet: nothing of it is seen or touched.
class LockedComponent : public Component {
protected:
    void OnCreated() override;
};
