#pragma once

#include "engine/core/Math.h"

/// Nine points of a rectangle. Layouts use the same names as in `rect`: "top-left", "center".
enum class Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

/// The point as an anchor or pivot, as a fraction of the rectangle's size: (0, 1) for the top left.
constexpr Vec2 ToAnchor(Alignment alignment) {
    const int number = static_cast<int>(alignment);
    return {static_cast<float>(number % 3) / 2, 1 - static_cast<float>(number / 3) / 2};
}
