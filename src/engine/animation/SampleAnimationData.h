#pragma once

#include "engine/animation/Timeline.h"
#include "engine/core/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

/// An animation as its artist made it. It refers to bones, slots and events by name, so it fits any skeleton
/// that has those names. The timelines never change and are shared by all skeletons made from them.

/// A bone's movement relative to its setup pose. Rotation and shear are in degrees; `scale` holds factors.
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

/// The draw order from a point in time on. An offset moves a slot to the front (or, if negative, to the back)
/// from its position in the skeleton's own order. The other slots keep that order.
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
    Shared<Timeline<float>> ik; ///< how strongly each constraint acts, from 0 to 1
    std::vector<SampleAnimationDrawOrderData> drawOrder;
    std::vector<SampleAnimationEventData> events;
};
