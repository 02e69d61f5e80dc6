#pragma once

#include "engine/ui/Graphic.h"

/// Lets the pointer find a rectangle in which nothing is drawn.
class TouchArea : public Graphic {
protected:
    void Paint(Painter&) override {}
};
