#pragma once

#include "engine/core/Component.h"

#include <vector>

class Image;

/// The scenes of a stage as points on a line: those that are won, this one, those to come, and the boss's.
class CardBattlePvEProcess : public Component {
public:
    /// Hidden where there is only one.
    void SetInfo(int current, int total, bool hasBoss);

private:
    friend Reflection;

    Ref<Image> lineFillImage;
    Ref<SceneObject> sampleProcessPoint; ///< its children are the looks of a point
    std::vector<Ref<SceneObject>> entries;
};
