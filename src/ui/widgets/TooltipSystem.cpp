/*
 * Drives a single tooltip by signals: a TooltipTarget fills and shows it, a TooltipHidden hides
 * it. Both are bound on creation, when the tooltip is also hidden until the first target arrives.
 */
#include "ui/widgets/TooltipSystem.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "app/text/TooltipBuilder.h"
#include "engine/core/Reflect.h"
#include "localization/LocalizationManager.h"
#include "ui/widgets/Tooltip.h"

using LocalizationManager::GetLocalization;

REFLECT(TooltipSystem, Component) {
    FIELDS(tooltip, nameSize);
}

void TooltipSystem::OnCreated() {
    tooltip->Hide();
    SignalHub::Bind<TooltipTarget>(this, &TooltipSystem::OnTarget);
    SignalHub::Bind<TooltipHidden>(this, [this](const TooltipHidden&) { tooltip->Hide(); });
}

void TooltipSystem::OnTarget(const TooltipTarget& target) {
    // Other kinds are ignored, which leaves a visible tooltip as it is.
    if (target.kind != "effect") return;
    // The id completes the key: "burn" gives "locid.card.tip.name.burn".
    const std::string name = GetLocalization("locid.card.tip.name." + target.configId);
    TooltipBuilder tip;
    tip.AddLine(RichText::Bold(RichText::Color(RichText::Size(name, nameSize), "yellow")));
    tip.AddLine(GetLocalization("locid.card.tip.desc." + target.configId));
    tooltip->Show(tip.Tooltip().ToMultiline());
}
