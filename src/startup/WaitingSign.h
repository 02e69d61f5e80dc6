#pragma once

#include "engine/core/Component.h"

class Label;

/// Tells a waiting player that the game is still at work, and after some seconds that it knows how long this
/// takes.
class WaitingSign : public Component {
protected:
    void OnEnabled() override;

private:
    friend Reflection;

    Routine ShowTexts();

    Ref<Label> text;
};
