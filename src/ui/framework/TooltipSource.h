#pragma once

#include "engine/text/TextStyle.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/GridGroup.h"
#include "engine/ui/PointerEvents.h"

#include <string>

class TooltipView;

/// Gives its object a tip, which is shown while a pointer rests on it:
///
///     <component type="TooltipSource" content="tower" anchor="top" pivot="bottom"/>
///
/// What it says comes from the scene's TooltipProvider; for want of that it shows `data` itself.
class TooltipSource : public Component, public IPointerEnter, public IPointerExit {
public:
    std::string type; ///< What the tip is about; layouts call it `content`.
    std::string data;

    // The lines: which point of theirs lies on which of the object, and how far from there.
    Alignment anchor = Alignment::TopRight;
    Alignment pivot = Alignment::TopLeft;
    Vec2 offset;
    float width = 240; ///< at most
    TextAlign textAlignment = TextAlign::Left;

    // The cards beside them
    Alignment anchorCard = Alignment::TopLeft;
    Alignment pivotCard = Alignment::TopRight;
    Vec2 offsetCard;
    GridGroup::Corner startCorner = GridGroup::Corner::UpperRight;
    GridGroup::Axis startAxis = GridGroup::Axis::Horizontal;
    Alignment childAlignment = Alignment::TopRight;
    GridGroup::Constraint constraint = GridGroup::Constraint::Flexible;
    int constraintCount = 2;

    /// Leaves it to others when its tip is shown.
    bool manualTrigger = false;
    /// Shows it instead of the one that all share.
    Ref<TooltipView> targetView;
    /// Its own; things of the world have none.
    Ref<RectTransform> rect;

    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    TooltipView* FindView() const;
};
