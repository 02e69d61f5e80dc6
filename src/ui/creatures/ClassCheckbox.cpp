/*
 * Labels a checkbox with a class and its symbol, and leaves the checked state to the Toggle
 * inside, so no copy of it has to be kept in step.
 */
#include "ui/creatures/ClassCheckbox.h"

#include "app/util/StringUtil.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(ClassCheckbox, Component) {
    FIELDS(labelText, iconImage, iconSize);
}

void ClassCheckbox::SetInfo(CharacterClass characterClass, bool isOn) {
    // The label translates the key.
    const std::string key = "locid.class." + std::to_string(static_cast<int>(characterClass));
    // Without a translation for the key, the label gets the class's own name in title case.
    labelText->SetText(LocText::Has(key) ? key : StringUtil::ToTitleCase(NameOf(characterClass)));
    SetOn(isOn);
    const auto sign = UIHelper::Assets().GetClass(characterClass);
    iconImage->SetSprite(sign ? sign : UIHelper::Assets().emptySprite);
    // Only a real symbol gets the fixed size; the empty sprite leaves the rectangle as it was.
    if (sign) iconImage->GetRectTransform()->SetSize({iconSize, iconSize});
}

bool ClassCheckbox::IsOn() const {
    return Inside<Toggle>(*this).GetValue();
}
void ClassCheckbox::SetOn(bool isOn) {
    Inside<Toggle>(*this).SetValue(isOn);
}
