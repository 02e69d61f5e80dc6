#pragma once

#include "engine/core/Component.h"

/// Marks a part of a screen that isn't available yet. It is invisible and can't be touched.
class LockedComponent : public Component {
protected:
    void OnCreated() override;
};
