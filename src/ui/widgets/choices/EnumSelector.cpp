/*
 * Steps through a list of options and shows the selected one. The index in value is the only
 * selection state, and Refresh brings the label, image and layout in line with it. Arrow clicks
 * also play a hop and raise onChanged, while selection from code only refreshes.
 */
#include "ui/widgets/choices/EnumSelector.h"

#include "app/util/CommonExtensions.h"
#include "app/util/LayoutUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/motion/Hop.h"
#include "ui/widgets/motion/HoverZoom.h"

REFLECT(OptionData) {
    FIELDS(text, image);
}
REFLECT(EnumSelector, Component) {
    OPTIONAL(sprite, label);
    FIELDS(options, value, onChanged);
    METHODS(ClickLeft, ClickRight);
}

void EnumSelector::Setup(std::vector<OptionData> list, int index) {
    options = std::move(list);
    const bool exists = index >= 0 && index < GetCount();
    value = exists ? index : 0;
    Refresh();
}

void EnumSelector::SetValue(int index) {
    // Stored unchecked, so GetSelectedOption throws until a valid index follows.
    value = index;
    Refresh();
}

bool EnumSelector::SetValue(const std::function<bool(const OptionData&)>& fits) {
    const auto found = std::ranges::find_if(options, fits);
    // Without a match, the selection stays as it was.
    if (found == options.end()) return false;
    SetValue(static_cast<int>(found - options.begin()));
    return true;
}

void EnumSelector::SetInteractable(bool isInteractable) {
    // Includes inactive ones, since the selector may only be shown later.
    for (Button* button : GetComponentsInChildren<Button>(true)) button->SetInteractable(isInteractable);
    for (HoverZoom* zoom : GetComponentsInChildren<HoverZoom>(true)) zoom->SetEnabled(isInteractable);
}

void EnumSelector::ClickLeft() {
    // Wraps around at the start: with three options, 0 leads to 2.
    value = value > 0 ? value - 1 : GetCount() - 1;
    OnClicked();
}

void EnumSelector::ClickRight() {
    ++value;
    // With three options, 2 becomes 3 and then 0. The check avoids a division by zero.
    if (!options.empty()) value %= GetCount();
    OnClicked();
}

void EnumSelector::OnClicked() {
    Refresh();
    Hop(label);
    // Raised last, so listeners find the new option already shown.
    onChanged(value);
}

void EnumSelector::Refresh() {
    // Keeps GetSelectedOption below from throwing, for example when the list is empty.
    if (value < 0 || value >= GetCount()) return;
    const OptionData& option = GetSelectedOption();
    CommonExtensions::SetText(label, option.text);
    // An option without an image hides the sprite instead of keeping the previous one.
    CommonExtensions::SetActive(sprite, option.image != nullptr);
    CommonExtensions::SetSprite(sprite, option.image);
    if (IsActiveAndEnabled()) LayoutUtil::RebuildLayout_ForChildren(this);
}

void EnumSelectorExtensions::AddChangedListener(EnumSelector* selector, Callback<int> listener) {
    if (selector) selector->onChanged.Set(std::move(listener));
}
