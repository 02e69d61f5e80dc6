/*
 * Measures and sizes one text of a tooltip.
 */
#include "ui/framework/TooltipItemView.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(TooltipItemView, Component) {
    FIELDS(text, background, padding);
}

float TooltipItemView::FindWidth(const std::string& tip, float most) const {
    // The space beside the text. With a background of 240 and a text area of 228 it is 12, so a
    // text that measures 100.3 needs 101 + 12 = 113.
    const float sides = background->GetSize().x - text->GetRectTransform()->GetSize().x;
    return std::min(most, std::ceil(text->Measure(tip, most - sides).x) + sides);
}

void TooltipItemView::Setup(Alignment anchor, TextAlign alignment, const std::string& tip) {
    text->SetText(tip);
    text->Set<&TextStyle::align>(alignment);
    const float height = text->GetPreferredSize(1) + 2 * padding;
    background->SetSize(1, height);
    const Vec2 point = ToAnchor(anchor);
    background->SetAnchors(point, point);
    background->SetPivot(point);
    // Anchor and pivot are the same point, so without an offset the background lies flush with
    // that point of its parent.
    background->SetAnchoredPosition({});
}
