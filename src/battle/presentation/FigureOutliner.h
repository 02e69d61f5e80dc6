#pragma once

#include "engine/core/Component.h"

enum class OutlineMode { Off = -1, Highlight, Selected };

/// Outlines the figure on its object by moving it to a layer around which FigureOutlines draws lines.
class FigureOutliner : public Component {
public:
    void Toggle(OutlineMode mode);
};
