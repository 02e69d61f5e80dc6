#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <string>

class Vexo2dSkeletonGraphic;

/// The team's first Vexo, who stands at the chosen stage and leaps from one to the next.
class LevelIndicateController : public Component {
public:
    void SetInfo(const std::string& vexoId);
    /// A place on the map. Who wasn't there before doesn't come leaping.
    void GoTo(Vec2 place);
    void Hide();

private:
    friend Reflection;

    Ref<Vexo2dSkeletonGraphic> vexoAvatar;
};
