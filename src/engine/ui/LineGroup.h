#pragma once

#include "engine/ui/LayoutGroup.h"

/// Arranges its children in a line, from left to right or from top to bottom:
///
///     <row spacing="16" padding="24" align="left" control-width="true"> … </row>
///
/// Children keep their sizes, unless the group controls the width or height. Then they get the size that they
/// request, or less if there isn't enough space, and flexible ones share the remaining space.
class LineGroup : public LayoutGroup {
public:
    float spacing = 0;
    bool controlWidth = false;
    bool controlHeight = false;
    /// Spreads the children over the whole group, and stretches those whose size it controls.
    bool expandWidth = false;
    bool expandHeight = false;
    /// Starts with the last child.
    bool reverse = false;

    void CalculateLayoutInput(int axis) override;
    void SetLayout(int axis) override;

protected:
    explicit LineGroup(int axis)
        : lineAxis(axis) {}

private:
    bool Controls(int axis) const { return axis == 0 ? controlWidth : controlHeight; }
    bool Expands(int axis) const { return axis == 0 ? expandWidth : expandHeight; }
    /// The size that a child requests, adjusted by the group's settings.
    LayoutWish GetWish(const Child& child, int axis) const;
    void PlaceInRoom(const Child& child, int axis, float position, float room);
    void LayOutAlong(int axis);
    void LayOutAcross(int axis);

    int lineAxis;
};

class HorizontalGroup : public LineGroup {
public:
    HorizontalGroup()
        : LineGroup(0) {}
};

class VerticalGroup : public LineGroup {
public:
    VerticalGroup()
        : LineGroup(1) {}
};
