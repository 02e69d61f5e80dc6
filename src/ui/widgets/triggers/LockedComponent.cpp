/*
 * On creation, makes its object fully transparent, lets the pointer pass through it and disables
 * the button effects below it. A CanvasGroup that is already there is reused.
 */
#include "ui/widgets/triggers/LockedComponent.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/CanvasGroup.h"
#include "ui/widgets/triggers/ButtonEventTrigger.h"

REFLECT(LockedComponent, Component) {}

void LockedComponent::OnCreated() {
    auto* group = CommonExtensions::GetOrAddComponent<CanvasGroup>(this);
    group->blocksPointer = false;
    group->SetAlpha(0);
    for (ButtonEventTrigger* effect : GetComponentsInChildren<ButtonEventTrigger>())
        effect->SetEnabled(false);
}
