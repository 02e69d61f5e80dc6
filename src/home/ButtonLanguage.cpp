/*
 * Fills a language entry from its code and keeps the callback for its press; the label's own
 * colour, read on creation, is restored when the entry isn't selected.
 */
#include "home/ButtonLanguage.h"

#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

REFLECT(ButtonLanguage, Component) {
    FIELDS(selectedColor, bg, flag, text);
    METHODS(OnClickMe);
}

void ButtonLanguage::OnCreated() {
    defaultColor = text->GetColor();
}

void ButtonLanguage::Init(const std::string& code, Callback<ButtonLanguage*> onSelect) {
    locale = code;
    onSelectAction = std::move(onSelect);
    flag->SetSprite(SpriteCatalogue::Get("icons/language-" + code));
    text->SetText(TextKeys::Prefix::Language + code);
    // OnCreated must have run by now, because this paints the name in defaultColor.
    Highlight(false);
}

void ButtonLanguage::Highlight(bool isOn) {
    bg->GetObject()->SetActive(isOn);
    text->SetColor(isOn ? selectedColor : defaultColor);
}
