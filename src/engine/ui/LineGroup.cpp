/*
 * Computes the size that a row or column requests, and divides the size it is given among its
 * children. CalculateLayoutInput stores the total request in `wish`, with padding and gaps
 * included. SetLayout has to follow it for the same axis, because LayOutAlong compares that total
 * with the real size. Both read the children through GetWish, so the request and the placement
 * follow the same settings.
 */
#include "engine/ui/LineGroup.h"

#include "engine/core/Layout.h"
#include "engine/core/Open.h"

#include <algorithm>

REFLECT(LineGroup, LayoutGroup) {
    OPEN_FIELDS(spacing, controlWidth, controlHeight, expandWidth, expandHeight, reverse);
}
REFLECT(HorizontalGroup, LineGroup) {}
REFLECT(VerticalGroup, LineGroup) {}

static const LayoutTag tags[] = {
    {"row", "HorizontalGroup, SizeFitter, LayoutElement"},
    {"column", "VerticalGroup, SizeFitter, LayoutElement"},
};

LayoutWish LineGroup::GetWish(const Child& child, int axis) const {
    LayoutWish asked = child.wish[axis];
    const float size = child.GetSize(axis);
    // Equal minimum and preferred sizes keep the child's room from shrinking below its own size.
    if (!Controls(axis)) asked = {.min = size, .preferred = size, .flexible = 0};
    // Raises 0 to 1 but keeps a larger value, so a child that requests 3 gets three times the
    // extra space of one that requests none.
    if (Expands(axis)) asked.flexible = std::max(asked.flexible, 1.0f);
    // No element requests a size and no setting changes it, so the child keeps its own.
    if (!asked.isSet && asked.flexible == 0) {
        asked.min = size;
        asked.preferred = size;
    }
    return asked;
}

void LineGroup::CalculateLayoutInput(int axis) {
    LayoutGroup::CalculateLayoutInput(axis);
    LayoutWish total;
    for (const Child& child : children) {
        const LayoutWish asked = GetWish(child, axis);
        if (axis == lineAxis) {
            total.min += asked.min;
            total.preferred += asked.preferred;
            total.flexible += asked.flexible;
        } else {
            total.min = std::max(total.min, asked.min);
            total.preferred = std::max(total.preferred, asked.preferred);
            total.flexible = std::max(total.flexible, asked.flexible);
        }
    }
    float gaps = 0;
    // The check for an empty group matters: size() - 1 is unsigned and would wrap to a huge
    // number.
    if (axis == lineAxis && !children.empty()) gaps = spacing * static_cast<float>(children.size() - 1);
    const float extra = padding.Both(axis) + gaps;
    wish[axis] = {.min = total.min + extra,
                  .preferred = total.preferred + extra,
                  .flexible = total.flexible,
                  .isSet = true};
}

void LineGroup::SetLayout(int axis) {
    if (axis == lineAxis) {
        LayOutAlong(axis);
    } else {
        LayOutAcross(axis);
    }
}

void LineGroup::PlaceInRoom(const Child& child, int axis, float position, float room) {
    if (Controls(axis)) {
        Place(child, axis, position, room);
    } else {
        // A centered child of 40 in a room of 100 moves by 30.
        Place(child, axis, position + (room - child.GetSize(axis)) * GetAlignment(axis));
    }
}

void LineGroup::LayOutAcross(int axis) {
    const float inner = GetInnerSize(axis);
    for (const Child& child : children) {
        const LayoutWish asked = GetWish(child, axis);
        const float most = asked.flexible > 0 ? inner : asked.preferred;
        // The minimum wins even over the group's size: inner 100, preferred 150 and minimum 120
        // give 120, so the child sticks out.
        const float room = std::max(std::min(inner, most), asked.min);
        PlaceInRoom(child, axis, GetStart(axis, room), room);
    }
}

void LineGroup::LayOutAlong(int axis) {
    const LayoutWish& total = wish[axis];
    const float size = GetSize(axis);
    const float unused = size - total.preferred;
    float position = padding.Before(axis);
    float flexibleUnit = 0;
    if (unused > 0 && total.flexible > 0) {
        flexibleUnit = unused / total.flexible;
    } else if (unused > 0) {
        // GetStart works without the padding and adds it itself, so it is taken out of the total
        // first.
        position = GetStart(axis, total.preferred - padding.Both(axis));
    }
    // If there isn't enough space, all children shrink in proportion, towards their minimum size.
    const float range = total.preferred - total.min;
    // Size 150 with minimum 100 and preferred 200 gives 0.5, so each child gets the middle between
    // its two sizes. Below the minimum the share stays 0 and the line overflows.
    const float preferredShare = range > 0 ? std::clamp((size - total.min) / range, 0.0f, 1.0f) : 1;

    for (std::size_t i = 0; i < children.size(); ++i) {
        const Child& child = children[reverse ? children.size() - 1 - i : i];
        const LayoutWish asked = GetWish(child, axis);
        const float room = Lerp(asked.min, asked.preferred, preferredShare) + asked.flexible * flexibleUnit;
        PlaceInRoom(child, axis, position, room);
        position += room + spacing;
    }
}
