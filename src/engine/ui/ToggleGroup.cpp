/*
 * Finds the toggles that belong to a group by searching below it on every call, so there is no
 * list to keep up to date.
 */
#include "engine/ui/ToggleGroup.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Toggle.h"

REFLECT(ToggleGroup, Component) {
    FIELDS(allowsNone);
}

std::vector<Toggle*> ToggleGroup::GetToggles() const {
    auto toggles = GetComponentsInChildren<Toggle>(true);
    // Toggles in a nested group have that one as their nearest, and are left out here.
    std::erase_if(toggles, [this](const Toggle* toggle) { return toggle->GetGroup() != this; });
    return toggles;
}

Toggle* ToggleGroup::GetActive() const {
    for (Toggle* toggle : GetToggles()) {
        if (toggle->GetValue()) return toggle;
    }
    return nullptr;
}

void ToggleGroup::TurnAllOff() {
    for (Toggle* toggle : GetToggles()) toggle->SetValue(false);
}

void ToggleGroup::OnFirstFrame() {
    if (allowsNone || GetActive()) return;
    const auto toggles = GetToggles();
    // Listeners are told of this choice as if it had been clicked.
    if (!toggles.empty()) toggles.front()->SetValue(true);
}
