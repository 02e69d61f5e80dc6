#include "ui/widgets/triggers/ClickOutsideTrigger.h"

#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Dropdown.h"

REFLECT(ClickOutsideTrigger, Component) {
    FIELDS(onClickOutside);
    OPTIONAL(objectToDisable);
}

void ClickOutsideTrigger::OnFrame() {
    if (isInside || !CommonUtil::IsTouchBegan() || HasOpenDropdown()) return;
    onClickOutside();
    CommonExtensions::SetActive(objectToDisable, false);
}

/// The list of a dropdown lies on a canvas of its own.
bool ClickOutsideTrigger::HasOpenDropdown() const {
    return std::ranges::any_of(GetComponentsInChildren<Dropdown>(), &Dropdown::IsOpen);
}
