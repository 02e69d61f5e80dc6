/*
 * Lets the player choose a type of gear with toggles and its priority with a selector. Setup puts
 * given values into the controls. OnChanged reads both controls back into the fields before it
 * notifies the listener, which can then use the getters.
 */
#include "roster/TeamGearSlot.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "ui/widgets/choices/EnumSelector.h"

#include <algorithm>

REFLECT(TeamGearSlot, Component) {
    FIELDS(typeToggles, prioritySelector);
}

static constexpr const char* noType = "none";

void TeamGearSlot::OnCreated() {
    for (const Ref<Toggle>& toggle : typeToggles) {
        toggle->onValueChanged.Set(this, [this](bool isOn) {
            // Changing the type turns one toggle on and another off. Reacting to both would report
            // one choice twice.
            if (isOn) OnChanged();
        });
    }
    prioritySelector->onChanged.Set(this, &TeamGearSlot::OnChanged);
}

void TeamGearSlot::Setup(const std::string& type, int priority) {
    gearType = type;
    gearPriority = priority;
    const std::string& name = type.empty() ? noType : type;
    // Silent, because OnChanged would overwrite `gearPriority` with the selector's previous value.
    for (const Ref<Toggle>& toggle : typeToggles) toggle->SetValueSilently(toggle->GetObject()->name == name);
    // High, priority 3, is entry 2. Priority 0 becomes -1, which is none of the entries.
    const int chosen = priority - 1; // priorities start at 1
    static constexpr LocText::Text low{"gear.priority.low", "Low"};
    static constexpr LocText::Text medium{"gear.priority.medium", "Medium"};
    static constexpr LocText::Text high{"gear.priority.high", "High"};
    prioritySelector->Setup({{"<color=positive-dark>" + low() + "</color>"},
                             {"<color=accent-dark>" + medium() + "</color>"},
                             {"<color=danger-dark>" + high() + "</color>"}},
                            chosen);
    prioritySelector->SetInteractable(!type.empty());
}

void TeamGearSlot::OnChanged() {
    const auto chosen =
        std::ranges::find_if(typeToggles, [](const Ref<Toggle>& toggle) { return toggle->GetValue(); });
    const std::string name = chosen == typeToggles.end() ? noType : (*chosen)->GetObject()->name;
    // No active toggle and the "none" toggle both lead to an empty type, which also locks the
    // selector.
    gearType = name == noType ? "" : name;
    gearPriority = prioritySelector->GetValue() + 1;
    prioritySelector->SetInteractable(!gearType.empty());
    onChanged(this);
}
