#pragma once

#include "engine/core/Callback.h"

#include <string>

struct ArtifactItem;
struct GearRecord;

/// The arguments of ViewNames::Inventory.
struct InventoryViewData {
    /// The tab to open, such as "Artifact". If it's empty, the first one is opened.
    std::string tab = {};
    // If set, the player can pick an item. For artifacts, null means that the player wants none.
    Callback<const ArtifactItem*> onSelectArtifact = {};
    Callback<const GearRecord&> onSelectGear = {};
};
