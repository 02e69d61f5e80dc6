#pragma once

/// The space between the edges of a rectangle and its content. Layouts write "24" for all sides, "24 16" for
/// 24 at the left and right and 16 at the top and bottom, or all four numbers in the order of the fields.
struct Padding {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    /// The padding before the content: on the left or at the top.
    float Before(int axis) const { return axis == 0 ? left : top; }
    float Both(int axis) const { return axis == 0 ? left + right : top + bottom; }
};
