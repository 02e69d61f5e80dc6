#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/Sprite.h"

#include <memory>
#include <vector>

/// How an effect's particles are born, move and fade: data, as effects are written down. Lengths are in units
/// of the world, times in seconds. Each particle draws its own value between the two ends of a Range.
struct ParticleSettings {
    struct Range {
        float from = 0;
        float to = 0;
    };
    /// Values spread evenly over a particle's life, with straight lines between them.
    template <class T>
    using OverLife = std::vector<T>;

    float rate = 0;     ///< particles a second
    int burst = 0;      ///< particles at the start
    float duration = 0; ///< of emitting; 0 never ends it
    int limit = 500;    ///< particles alive at once

    Vec2 area = {}; ///< size of the rectangle in which they are born
    Range lifetime = {1, 1};
    Range direction = {0, 360}; ///< degrees, counter-clockwise from the right
    Range speed = {};
    Vec2 gravity = {}; ///< added to the speed each second
    float drag = 0;    ///< share of the speed lost each second
    Range rotation = {};
    Range spin = {}; ///< degrees a second

    bool flipX = false; ///< mirrors their pictures
    bool flipY = false;

    Range size = {10, 10};              ///< the larger side
    OverLife<float> sizeOverLife = {};  ///< factors; empty: 1 throughout
    OverLife<Color> colorOverLife = {}; ///< empty: white throughout

    /// Each particle takes one by chance. All on one texture.
    std::vector<std::shared_ptr<const Sprite>> sprites = {};
};
