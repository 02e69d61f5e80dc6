#pragma once

#include "engine/core/Component.h"

class Label;

/// Shows how many cards a team has in its hand, for teams without a BattlePvPInfo, such as chimeras.
class OpponentInfo : public Component {
protected:
    void OnCreated() override;

private:
    friend Reflection;

    int teamNo = 1;
    Ref<Label> handCardCountText;
};
