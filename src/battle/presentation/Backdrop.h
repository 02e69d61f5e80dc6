#pragma once

#include "engine/core/Component.h"

/// Draws all sprites and figures on and below its object before everything else. Otherwise, they would cover
/// the lines that FigureOutlines draws.
class Backdrop : public Component {
protected:
    void OnCreated() override;
};
