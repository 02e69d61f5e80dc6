#pragma once

#include "engine/ui/LayoutGroup.h"

/// Children one after another, from left to right or from top to bottom:
///
///     <row spacing="16" padding="24" align="left" control-width="true"> … </row>
///
/// They keep the sizes of their own rectangles, unless the group controls an axis: then each gets what it
/// asks for, less when there is no room, and its share of what is left over when it is flexible.
class LineGroup : public LayoutGroup {
public:
    float spacing = 0;
    bool controlWidth = false;
    bool controlHeight = false;
    /// Spreads the children over the whole group, and stretches those whose size it controls.
    bool expandWidth = false;
    bool expandHeight = false;
    /// Begins with the last child.
    bool reverse = false;

    void CalculateLayoutInput(int axis) override;
    void SetLayout(int axis) override;

protected:
    explicit LineGroup(int axis)
        : lineAxis(axis) {}

private:
    bool Controls(int axis) const { return axis == 0 ? controlWidth : controlHeight; }
    bool Expands(int axis) const { return axis == 0 ? expandWidth : expandHeight; }
    /// What a child counts for, by these settings.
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
