/*
 * Translates signals about the touched target into calls of one tooltip. It starts hidden, and a
 * target of kind "effect" fills it with a bold yellow name and, where one exists, a description,
 * both looked up by the target's configId.
 */
#include "ui/widgets/texts/TooltipSystem.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "app/text/TooltipBuilder.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "ui/widgets/texts/Tooltip.h"

REFLECT(TooltipSystem, Component) {
    FIELDS(tooltip, nameSize);
}

void TooltipSystem::OnCreated() {
    tooltip->Hide();
    SignalHub::Bind<TooltipTarget>(this, &TooltipSystem::OnTarget);
    SignalHub::Bind<TooltipHidden>(this, [this](const TooltipHidden&) { tooltip->Hide(); });
}

void TooltipSystem::OnTarget(const TooltipTarget& target) {
    // Any other kind also hides the tooltip, so the text of the previous effect doesn't stay.
    if (target.kind != "effect") return tooltip->Hide();
    const std::string name = LocText::Get("locid.card.tip.name." + target.configId);
    TooltipBuilder tip;
    tip.AddLine(RichText::Bold(RichText::Color(RichText::Size(name, nameSize), "yellow")));
    const std::string description = "locid.card.tip.desc." + target.configId;
    if (LocText::Has(description)) tip.AddLine(LocText::Get(description)); // not every effect has one
    tooltip->Show(tip.Tooltip().ToMultiline());
}
