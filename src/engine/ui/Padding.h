#pragma once

/// Room between the edges of a rectangle and what is in it. Layouts write "24", or "24 16" for the sides and
/// for top and bottom, or all four in this order.
struct Padding {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    /// What comes before the content along an axis: at the left or the top.
    float Before(int axis) const { return axis == 0 ? left : top; }
    float Both(int axis) const { return axis == 0 ? left + right : top + bottom; }
};
