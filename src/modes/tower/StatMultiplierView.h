#pragma once

#include "engine/core/Component.h"
#include "models/modes/TowersData.h"

#include <vector>

class UITuple;

/// What is left of the stats of the player's team under all that burdens it on a floor: "80%" and the stat.
class StatMultiplierView : public Component {
public:
    void Setup(const TowerFloor& floor);

private:
    friend Reflection;

    std::vector<Ref<UITuple>> statViews;
};
