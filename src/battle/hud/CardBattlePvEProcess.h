#pragma once

#include "engine/core/Component.h"

#include <vector>

class Image;

/// The stage's scenes as points on a line: won, current, upcoming and boss.
class CardBattlePvEProcess : public Component {
public:
    /// Hides the line if there's only one scene.
    void SetInfo(int current, int total, bool hasBoss);

private:
    friend Reflection;

    Ref<Image> lineFillImage;
    Ref<SceneObject> sampleProcessPoint; ///< has one child for each PointLook
    std::vector<Ref<SceneObject>> entries;
};
