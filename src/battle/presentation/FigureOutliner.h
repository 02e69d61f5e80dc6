#pragma once

#include "engine/core/Component.h"

enum class OutlineMode { Off = -1, Highlight, Selected };

/// Draws a line around the figure on its object, by moving it to a layer that FigureOutlines looks for.
class FigureOutliner : public Component {
public:
    void Toggle(OutlineMode mode);
};
