/*
 * Implements the behaviour of the template elements. A button turns pointer state and selection
 * into a page name and reports it after either changes; a progress bar scales its active bar from
 * the full size; a scroll page measures its children each frame.
 */
#include "ui/template/TemplateComponents.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/template/TemplateLayout.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(BtnBase, Button) {}
REFLECT(ComboBoxBase, Dropdown) {}
REFLECT(ProgressBarBase, Component) {
    FIELDS(bgLoader, bar, bar_v, title);
}
REFLECT(TemplatePlainComponent, Component) {}
REFLECT(TemplateListA, Component) {
    FIELDS(list);
}
REFLECT(TemplateListB, Component) {
    FIELDS(list);
}
REFLECT(TemplateBgItem, Component) {
    FIELDS(bgLoader);
}
REFLECT(TemplateScrollPage, Component) {
    FIELDS(content);
}

void BtnBase::OnCreated() {
    showsState = false;
    onStateChanged.Add(this, [this](State) { NotifyPage(); });
    onClick.Add(this, &BtnBase::OnChosen);
}

void BtnBase::OnChosen() {
    // Check buttons toggle, while a click can't deselect a radio button; that is left to whoever
    // manages the group.
    if (mode == Mode::Check) SetSelected(!isSelected);
    if (mode == Mode::Radio) SetSelected(true);
}

void BtnBase::SetSelected(bool value) {
    if (isSelected == value) return;
    isSelected = value;
    NotifyPage();
}

std::string_view BtnBase::GetPage() const {
    const bool isOver = GetState() == State::Hover;
    // Selection comes before the pressed state, so a selected button stays "down" while pressed.
    if (isSelected) return isOver ? "selectedOver" : "down";
    if (GetState() == State::Pressed) return "down";
    return isOver ? "over" : "up";
}

void ComboBoxBase::OnEntryCreated(int index, SceneObject& entry) {
    itemRenderer(index, entry);
}

void ProgressBarBase::SetValue(float share) {
    // With a full width of 200, a share of 0.25 gives a bar 50 wide and the title "25%".
    const float part = std::clamp(share, 0.0f, 1.0f);
    if (bar->GetObject()->IsActive()) TemplateLayout::SetSize(*bar->GetObject(), full.x * part, full.y);
    if (bar_v->GetObject()->IsActive()) TemplateLayout::SetSize(*bar_v->GetObject(), full.x, full.y * part);
    title->SetText(fmt::format("{:.0f}%", part * 100));
}

void TemplateScrollPage::OnLateFrame() {
    // Starting from the page's own size, the content is never smaller than the page, and it
    // shrinks again when elements leave.
    Vec2 size = GetRectTransform()->GetSize();
    for (const SceneObject* child : content->GetChildren()) {
        if (!child->IsActive()) continue;
        const Vec2 end = TemplateLayout::GetRect(*child).Max();
        size = {std::max(size.x, end.x), std::max(size.y, end.y)};
    }
    if (content->GetRectTransform()->GetSize() != size) TemplateLayout::SetSize(*content, size.x, size.y);
}
