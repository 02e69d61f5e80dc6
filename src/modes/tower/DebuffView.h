#pragma once

#include "engine/core/Component.h"
#include "models/modes/TowersData.h"

/// The icon of what burdens the player's team on a floor.
class DebuffView : public Component {
public:
    void Setup(const TowerFloor::Debuff& debuff);
};
