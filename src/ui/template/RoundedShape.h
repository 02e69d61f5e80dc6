#pragma once

#include "engine/ui/Graphic.h"

/// A rectangle with round corners, filled or only its outline.
class RoundedShape : public Graphic {
public:
    void Set(float cornerRadius, float outlineWidth = 0);

protected:
    void Paint(Painter& painter) override;

private:
    float corner = 0;
    float line = 0; ///< 0 for a filled one
};
