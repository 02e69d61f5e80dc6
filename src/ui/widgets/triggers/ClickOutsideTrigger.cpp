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

/// An open dropdown has its list on another canvas, so a press on the list seems to be outside.
bool ClickOutsideTrigger::HasOpenDropdown() const {
    return std::ranges::any_of(GetComponentsInChildren<Dropdown>(), &Dropdown::IsOpen);
}
