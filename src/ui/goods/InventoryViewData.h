#pragma once

#include "engine/core/Callback.h"

#include <string>

struct ArtifactItem;

/// What the inventory is opened with.
struct InventoryViewData {
    /// Such as "Artifact"; the first one when empty.
    std::string tab;
    /// Lets the player choose one, or none.
    Callback<const ArtifactItem*> onSelectArtifact;
};
