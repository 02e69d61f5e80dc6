#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/Sprite.h"

#include <memory>
#include <vector>

/// How an effect's particles are created, move and fade. Lengths are in world units, times in seconds. For
/// each particle, a value between both ends of a Range is picked at random.
struct ParticleSettings {
    struct Range {
        float from = 0;
        float to = 0;
    };
    /// Values at equal intervals of a particle's life, with linear interpolation between them.
    template <class T>
    using OverLife = std::vector<T>;

    float rate = 0;     ///< particles per second
    int burst = 0;      ///< particles created at the start
    float duration = 0; ///< how long particles are created; 0 for ever
    int limit = 500;    ///< maximum number of particles at once

    Vec2 area = {}; ///< size of the rectangle in which particles are created
    Range lifetime = {1, 1};
    Range direction = {0, 360}; ///< in degrees, counter-clockwise from the right
    Range speed = {};
    Vec2 gravity = {}; ///< added to the velocity each second
    float drag = 0;    ///< rate per second at which the speed decays exponentially
    Range rotation = {};
    Range spin = {}; ///< degrees per second

    bool flipX = false; ///< mirrors the sprites
    bool flipY = false;

    Range size = {10, 10};              ///< length of a particle's longer side
    OverLife<float> sizeOverLife = {};  ///< factors; empty for 1 throughout
    OverLife<Color> colorOverLife = {}; ///< empty for white throughout

    /// Each particle shows one of these at random. All must be on the same texture.
    std::vector<std::shared_ptr<const Sprite>> sprites = {};
};
