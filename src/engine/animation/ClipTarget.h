#pragma once

#include "engine/animation/Clip.h"

class SceneObject;

/// An attribute that a clip animates. Does nothing once its object is destroyed.
class ClipTarget {
public:
    /// Returns null and logs a warning if there's no such object or attribute below `root`, or if the
    /// attribute can't have one of the keys' values.
    static std::unique_ptr<ClipTarget> Find(SceneObject& root, const Clip& clip, const Clip::Track& track);

    virtual ~ClipTarget() = default;

    /// Sets the attribute to its value at `time`. If `weight` is below 1, numbers, pairs and colours are
    /// blended with the value from before the clip. Before the first key, the attribute stays unchanged.
    virtual void Apply(float time, float weight) = 0;
};
