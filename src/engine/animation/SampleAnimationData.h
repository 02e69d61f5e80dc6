#pragma once

#include "engine/animation/Timeline.h"
#include "engine/core/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

/// An animation as it was drawn: everything it moves is called by name, so that it fits any skeleton that has
/// those names. The timelines are shared by all skeletons made from them and never change.

/// What moves a bone, relative to its set-up pose: degrees, a distance, factors, degrees.
struct SampleAnimationBoneData {
    Timeline<float> rotate;
    Timeline<Vec2> translate;
    Timeline<Vec2> scale;
    Timeline<Vec2> shear;
};

struct SampleAnimationSlotData {
    Timeline<std::string> attachment; ///< an empty name hides the slot
    Timeline<Color> color;
};

/// Where slots are drawn from a point in time on. An offset moves a slot up (or, negative, down) from its own
/// place; slots come in the order of the skeleton, and those not named keep theirs.
struct SampleAnimationDrawOrderData {
    struct Offset {
        std::string slot;
        int offset = 0;
    };
    float time = 0;
    std::vector<Offset> offsets;
};

struct SampleAnimationEventData {
    float time = 0;
    std::string name;
};

struct SampleAnimationData {
    template <class T>
    using Shared = OrderedMap<std::string, std::shared_ptr<const T>>;

    Shared<SampleAnimationSlotData> slots;
    Shared<SampleAnimationBoneData> bones;
    Shared<Timeline<float>> ik; ///< how strongly a constraint acts, 0 to 1
    std::vector<SampleAnimationDrawOrderData> drawOrder;
    std::vector<SampleAnimationEventData> events;
};
