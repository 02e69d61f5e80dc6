#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <string>

class Vexo2dSkeletonGraphic;

/// The team's first Vexo. It stands at the chosen stage. When the player chooses another stage,
/// it leaps there.
class LevelIndicateController : public Component {
public:
    void SetInfo(const std::string& vexoId);
    /// Leaps to this position on the map. If the Vexo was hidden, it appears there without leaping.
    void GoTo(Vec2 place);
    void Hide();

private:
    friend Reflection;

    Ref<Vexo2dSkeletonGraphic> vexoAvatar;
};
