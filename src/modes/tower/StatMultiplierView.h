#pragma once

#include "engine/core/Component.h"
#include "models/modes/TowersData.h"

#include <vector>

class UITuple;

/// Shows what the debuffs on a floor leave of the player's stats, such as "80%" beside a stat's icon.
class StatMultiplierView : public Component {
public:
    void Setup(const TowerFloor& floor);

private:
    friend Reflection;

    std::vector<Ref<UITuple>> statViews;
};
