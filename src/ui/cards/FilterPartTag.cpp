/*
 * Shows a part on a toggle and passes the toggle's changes on to `onValueChange`, while SetOn
 * changes the value silently.
 */
#include "ui/cards/FilterPartTag.h"

#include "app/constants/GameColors.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "models/creatures/PartData.h"
#include "ui/loading/SpriteSheetUtil.h"

REFLECT(FilterPartTag, Component) {
    FIELDS(toggle, bg, icon, nameText, padding);
}

void FilterPartTag::OnCreated() {
    // The lambda reads `onValueChange` at each change, so the callback can be set or replaced
    // after creation.
    toggle->onValueChanged.Set(this, [this](bool isOn) { onValueChange(isOn); });
}

LayoutElement* FilterPartTag::GetLayoutElement() const {
    return &LayoutElement::Of(*GetObject());
}

void FilterPartTag::SetInfo(const PartData& part) {
    nameText->SetText(part.GetNameKey());
    bg->SetColor(GameColors::GetColor(part.characterClass));
    SpriteSheetUtil::SetUISprite(icon,
                                 fmt::format("part-icon/{}-{}", NameOf(part.characterClass), part.type));
    // The name must be set before it is measured. With a padding of 60, a name 85 wide makes the
    // tag 145 wide.
    GetLayoutElement()->SetPreferredSize(0, nameText->GetPreferredSize(0) + padding);
}

bool FilterPartTag::IsOn() const {
    return toggle->GetValue();
}
void FilterPartTag::SetOn(bool value) {
    toggle->SetValueSilently(value);
}
