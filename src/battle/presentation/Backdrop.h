#pragma once

#include "engine/core/Component.h"

/// Lets the sprites and figures at and below its object be drawn before everything else. Without it they
/// would cover the lines that FigureOutlines draws.
class Backdrop : public Component {
protected:
    void OnCreated() override;
};
