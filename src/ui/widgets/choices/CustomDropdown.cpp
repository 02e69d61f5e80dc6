/*
 * Runs a dropdown whose header and items are buttons. Header clicks, outside clicks, the back
 * handler and item clicks all lead to OnColapse, which alone shows or hides the list. Whether it
 * is open is read from the active state of itemHolder, so no separate flag has to be kept in step.
 */
#include "ui/widgets/choices/CustomDropdown.h"

#include "app/util/CommonExtensions.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/choices/CustomDropdownItem.h"
#include "ui/widgets/triggers/ClickOutsideTrigger.h"

REFLECT(CustomDropdown, Component) {
    FIELDS(headerEntry, itemHolder, items, onSelect);
    METHODS(OnClassItemSelected, OnColapse);
}

void CustomDropdown::OnCreated() {
    headerEntry->GetButton()->onClick.Add(this, &CustomDropdown::OnHeaderClicked);
    for (int i = 0; i < std::ssize(items); ++i) {
        Button* button = items[static_cast<std::size_t>(i)]->GetButton();
        // The index is captured by value, so each button keeps its own.
        button->onClick.Add(this, [this, i] { OnClassItemSelected(i); });
    }
    // The header starts with the first item's look, without raising onSelect.
    if (!items.empty()) headerEntry->CopyLook(*items.front());
    auto* outside = CommonExtensions::GetOrAddComponent<ClickOutsideTrigger>(this);
    outside->onClickOutside.Add(this, &CustomDropdown::Fold);
}

void CustomDropdown::OnHeaderClicked() {
    OnColapse(itemHolder->GetObject()->IsActive());
}

void CustomDropdown::OnColapse(bool isCollapsed) {
    itemHolder->GetObject()->SetActive(!isCollapsed);
    EventSystem::RemoveBackHandler({this, &CustomDropdown::Fold}); // or an open list would add it twice
    if (isCollapsed) return;
    EventSystem::PushBackHandler({this, &CustomDropdown::Fold});
    const Canvas* canvas = Canvas::Of(GetObject());
    // Sorts the list one step above its canvas: with order 5, the list gets 6.
    if (canvas)
        UIHelper::SetCanvasLayer(itemHolder->GetObject(), canvas->GetSortingLayer(),
                                 canvas->GetSortingOrder() + 1);
    // Reopening within 0.12 seconds would otherwise leave two tweens scaling the list.
    Tween::StopAll(itemHolder);
    itemHolder->SetLocalScale({1, 0.6f});
    Tween::ScaleTo(itemHolder, {1, 1}, 0.12f).Unscaled();
}

void CustomDropdown::OnClassItemSelected(int index) {
    OnColapse(true);
    // With three items, -1 and 3 both become 0, and listeners receive that corrected index.
    if (index < 0 || index >= std::ssize(items)) index = 0;
    if (!items.empty()) headerEntry->CopyLook(*items[static_cast<std::size_t>(index)]);
    onSelect(index);
}
