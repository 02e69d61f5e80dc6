#pragma once

#include "engine/ui/Graphic.h"

/// An invisible rectangle that the pointer can hit.
class TouchArea : public Graphic {
protected:
    void Paint(Painter&) override {}
};
