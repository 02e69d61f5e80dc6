#pragma once

#include "engine/core/Callback.h"

#include <string>

struct ArtifactItem;
struct GearRecord;

/// What the inventory is opened with.
struct InventoryViewData {
    /// Such as "Artifact"; the first one when empty.
    std::string tab = {};
    // These let the player choose one. He may also choose no artifact.
    Callback<const ArtifactItem*> onSelectArtifact = {};
    Callback<const GearRecord&> onSelectGear = {};
};
