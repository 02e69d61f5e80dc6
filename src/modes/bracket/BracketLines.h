#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

/// Draws all lines between matches at once, since most of them start or end far outside the visible area.
class BracketLines : public Graphic {
public:
    /// The strokes are relative to the pivot.
    void Show(std::vector<Rect> strokes);

protected:
    void Paint(Painter& painter) override;

private:
    std::vector<Rect> strokes;
};
