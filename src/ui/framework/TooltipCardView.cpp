/*
 * Fills one card beside a tooltip with the name from its info.
 */
#include "ui/framework/TooltipCardView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"

REFLECT(TooltipCardView, Component) {
    FIELDS(textName);
}

void TooltipCardView::Setup(const TooltipCardInfo& cardInfo) {
    textName->SetText(cardInfo.name);
}
