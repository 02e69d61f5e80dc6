#pragma once

#include "engine/core/Component.h"

#include <memory>

class Material;

/// Settings for drawing creatures whose skeleton and pictures are downloaded; see DefaultAssets::vexoSpawner.
class SkeletonSpawner : public Component {
public:
    /// The material that all their pictures share.
    std::shared_ptr<const Material> materialPropertySource;
};
