#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

/// Draws the lines between matches. It draws all of them, not only those of visible matches, since most lines
/// start or end far outside the visible area.
class BracketLines : public Graphic {
public:
    /// The strokes are relative to the pivot.
    void Show(std::vector<Rect> strokes);

protected:
    void Paint(Painter& painter) override;

private:
    std::vector<Rect> strokes;
};
