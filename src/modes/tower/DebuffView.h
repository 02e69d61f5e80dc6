#pragma once

#include "engine/core/Component.h"
#include "models/modes/TowersData.h"

/// The icon of a debuff that the player's team has on a floor.
class DebuffView : public Component {
public:
    void Setup(const TowerFloor::Debuff& debuff);
};
