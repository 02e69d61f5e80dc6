/*
 * Shows one class on a toggle and reports changes together with the cell itself, so that one
 * listener can serve several cells. The toggle sits on the same object and is fetched on creation,
 * before its state can be read.
 */
#include "roster/ChooseClassCell.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"

#include <fmt/format.h>

REFLECT(ChooseClassCell, Component) {
    FIELDS(imageClass, textClass, textStrong);
}

void ChooseClassCell::OnCreated() {
    toggle = GetComponent<Toggle>();
    toggle->onValueChanged.Set(this, [this] { onToggleChanged(*this); });
}

void ChooseClassCell::Setup(CharacterClass newClass) {
    characterClass = newClass;
    const std::string name(NameOf(characterClass));
    imageClass->SetSprite(SpriteCatalogue::Get("avatars/" + name));
    // This key uses the number of the class, while the sprite and the strengths use its name.
    textClass->SetText(LocText::Get(fmt::format("locid.class.{}", static_cast<int>(characterClass))));
    textStrong->SetText(LocText::Get("onboard.strong." + name));
}

bool ChooseClassCell::IsSelected() const {
    return toggle->GetValue();
}
void ChooseClassCell::SetInteractable(bool value) {
    toggle->SetInteractable(value);
}
