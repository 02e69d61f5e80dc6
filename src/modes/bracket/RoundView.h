#pragma once

#include "engine/core/Component.h"

class Label;

/// The title of a round, above its matches.
class RoundView : public Component {
public:
    /// `round` is negative in the losers' bracket.
    void Setup(int round);

private:
    friend Reflection;

    Ref<Label> textRound;
};
