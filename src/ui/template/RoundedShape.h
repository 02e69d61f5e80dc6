#pragma once

#include "engine/ui/Graphic.h"

/// A rectangle with rounded corners, filled or as an outline.
class RoundedShape : public Graphic {
public:
    void Set(float radius, float outline = 0);

protected:
    void Paint(Painter& painter) override;

private:
    float cornerRadius = 0;
    float outlineWidth = 0; ///< 0 for a filled shape
};
