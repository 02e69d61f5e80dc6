#pragma once

#include "engine/core/Component.h"

#include <memory>

class Material;

/// How creatures are drawn whose skeleton and pictures were downloaded; see DefaultAssets::vexoSpawner.
class SkeletonSpawner : public Component {
public:
    /// The one that all their pictures share.
    std::shared_ptr<const Material> materialPropertySource;
};
