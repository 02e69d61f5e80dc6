/*
 * Reads and writes the look of a dropdown entry, whose icon and text may each be absent from the
 * layout. Getters then return null or an empty key.
 */
#include "ui/widgets/choices/CustomDropdownItem.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "localization/LocalizedText.h"

REFLECT(CustomDropdownItem, Component) {
    OPTIONAL(icon, localizedNameText);
}

std::string CustomDropdownItem::GetText() const {
    return localizedNameText ? localizedNameText->locId : "";
}
void CustomDropdownItem::SetText(const std::string& key) {
    if (localizedNameText) localizedNameText->SetLocalization(key);
}

std::shared_ptr<const Sprite> CustomDropdownItem::GetImage() const {
    return icon ? icon->GetSprite() : nullptr;
}
void CustomDropdownItem::SetImage(const std::shared_ptr<const Sprite>& sprite) {
    CommonExtensions::SetSprite(icon, sprite);
}

void CustomDropdownItem::CopyLook(const CustomDropdownItem& other) {
    // The localization key is copied, not the displayed text, so the header's own LocalizedText
    // resolves it.
    SetText(other.GetText());
    SetImage(other.GetImage());
}
