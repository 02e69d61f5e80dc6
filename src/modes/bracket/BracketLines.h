#pragma once

#include "engine/ui/Graphic.h"

#include <vector>

/// The lines between matches, all in one picture: most of them begin or end far outside of the window.
class BracketLines : public Graphic {
public:
    /// Counted from the pivot.
    void Show(std::vector<Rect> strokes);

protected:
    void Paint(Painter& painter) override;

private:
    std::vector<Rect> strokes;
};
