#pragma once

#include "engine/animation/Clip.h"

class SceneObject;

/// One attribute of a living object, as a clip moves it. Does nothing once the object is gone.
class ClipTarget {
public:
    /// None, with a warning, when there is no such object or attribute below the root, or a key's value is
    /// none for it.
    static std::unique_ptr<ClipTarget> Find(SceneObject& root, const Clip& clip, const Clip::Track& track);

    virtual ~ClipTarget() = default;

    /// Sets the attribute to its value at this time. With a share below 1, that far on the way there from
    /// where it was when it was found. Before its first key it is left alone.
    virtual void Apply(float time, float weight) = 0;
};
