#pragma once

#include "engine/text/TextStyle.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/GridGroup.h"
#include "engine/ui/PointerEvents.h"

#include <string>

class TooltipView;

/// Gives its object a tooltip, which is shown while the pointer is over the object:
///
///     <component type="TooltipSource" content="tower" anchor="top" pivot="bottom"/>
///
/// The scene's TooltipProvider returns the text for `type` and `data`, or else `data` itself is shown.
class TooltipSource : public Component, public IPointerEnter, public IPointerExit {
public:
    std::string type; ///< what the tooltip is about; called `content` in layouts
    std::string data;

    // Position of the text: its point `pivot` is placed at the object's point `anchor`, moved by `offset`.
    Alignment anchor = Alignment::TopRight;
    Alignment pivot = Alignment::TopLeft;
    Vec2 offset;
    float width = 240; ///< maximum
    TextAlign textAlignment = TextAlign::Left;

    // Position of the cards beside the text, and their layout (see GridGroup)
    Alignment anchorCard = Alignment::TopLeft;
    Alignment pivotCard = Alignment::TopRight;
    Vec2 offsetCard;
    GridGroup::Corner startCorner = GridGroup::Corner::UpperRight;
    GridGroup::Axis startAxis = GridGroup::Axis::Horizontal;
    Alignment childAlignment = Alignment::TopRight;
    GridGroup::Constraint constraint = GridGroup::Constraint::Flexible;
    int constraintCount = 2;

    /// If true, the pointer doesn't show the tooltip, but other code may.
    bool manualTrigger = false;
    /// Shows the tooltip in this view instead of the shared one.
    Ref<TooltipView> targetView;
    /// By default, the rectangle of its own object. Null for objects in the world.
    Ref<RectTransform> rect;

    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    TooltipView* FindView() const;
};
