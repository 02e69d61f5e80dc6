#pragma once

#include "engine/core/Component.h"

class Label;

/// Tells a waiting player that the game is still loading, and after some seconds that it takes
/// longer than usual.
class WaitingSign : public Component {
protected:
    void OnEnabled() override;

private:
    friend Reflection;

    Routine ShowTexts();

    Ref<Label> text;
};
