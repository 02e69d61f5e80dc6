#pragma once

#include "engine/animation/Timeline.h"
#include "engine/core/OrderedMap.h"

#include <memory>
#include <string>
#include <vector>

/// Animations as artists made them. They refer to bones, slots and events by name, so they fit any skeleton
/// that has those names. Timelines never change, so skeletons with the same animation share them.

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

/// The draw order from `time` on. An offset moves a slot by that many places towards the front of the
/// skeleton's own order, or towards the back if it is negative. The other slots keep their order.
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
