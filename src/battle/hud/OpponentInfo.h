#pragma once

#include "engine/core/Component.h"

class Label;

/// How many cards a team without a panel of its own holds, such as the chimeras of a stage.
class OpponentInfo : public Component {
protected:
    void OnCreated() override;

private:
    friend Reflection;

    int teamNo = 1;
    Ref<Label> handCardCountText;
};
