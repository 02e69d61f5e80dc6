#pragma once

#include "engine/core/Component.h"

class Label;

/// The title of a round, above its matches.
class RoundView : public Component {
public:
    /// Those of the losers are below 0.
    void Setup(int round);

private:
    friend Reflection;

    Ref<Label> textRound;
};
