/*
 * Supplies TooltipView with the contents of tooltips. InitTooltip registers two functions that
 * forward to the virtual GetTooltips and GetCards, so a subclass can change the contents by
 * overriding just these.
 */
#include "ui/framework/TooltipProvider.h"

#include "engine/core/Reflect.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/TooltipView.h"

REFLECT(TooltipProvider, Component) {}

void TooltipProvider::InitTooltip() {
    // The view may keep the functions longer than this component exists, so they test the
    // reference and return empty lists once it is gone.
    const Ref<TooltipProvider> self = this;
    TooltipView::SetTooltipFunction([self](const TooltipSource& source) {
        return self ? self->GetTooltips(source) : std::vector<std::string>();
    });
    TooltipView::SetCardFunction([self](const TooltipSource& source) {
        return self ? self->GetCards(source) : std::vector<TooltipCardInfo>();
    });
}

std::vector<std::string> TooltipProvider::GetTooltips(const TooltipSource& source) const {
    // For an empty list, the view shows the source's data instead.
    if (source.type != "Test") return {};
    return {"Xin chao, " + source.data + "!", "Chao mung den voi game Vexo Glimra: Vintrel."};
}

std::vector<TooltipCardInfo> TooltipProvider::GetCards(const TooltipSource& source) const {
    if (source.type != "Test") return {};
    return {{"Number 1"}, {"Number 2"}, {"Number 3"}};
}
