#include "engine/ui/Button.h"

#include "engine/core/Reflect.h"
#include "engine/ui/WidgetParts.h"

namespace {

/// The icon on a button. Layouts set its sprite with `icon`, because `sprite` sets the button's background.
class Icon : public Image {};

struct Style {
    const char* tag;
    const char* sprite;
    const char* contentColor;
};

constexpr Style textButtons[] = {
    {"button", "ui/button/primary", "ink"},
    {"secondary-button", "ui/button/secondary", "ink"},
    {"positive-button", "ui/button/positive", "ink-light"},
    {"danger-button", "ui/button/danger", "ink-light"},
    {"dark-button", "ui/button/dark", "ink-light"},
    {"flat-button", "ui/button/flat", "ink"},
};

constexpr Style iconButtons[] = {
    {"icon-button", "ui/button/round", "ink"},
    {"light-icon-button", "ui/button/round-light", "ink"},
    {"dark-icon-button", "ui/button/round-dark", "ink-light"},
};

} // namespace

REFLECT(Button, Selectable) {
    FIELDS(onClick);
    METHODS(Click);
}
REFLECT(Icon, Image) {
    PROPERTY(icon, GetSprite, SetSprite).Open();
}

/// Moves content up to the middle of the button's face. A button's sprite has a thick lower edge, so the
/// middle of the face is above the middle of the sprite.
static void CenterOnFace(RectTransform& content) {
    content.SetAnchoredPosition(content.GetAnchoredPosition() + Vec2{0, 4});
}

static void FillTextButton(SceneObject& object, const Style& style) {
    object.GetComponent<Image>()->SetSprite(SpriteCatalogue::Get(style.sprite));
    Label* label = WidgetParts::AddLabel(object, "label", style.contentColor, 34);
    label->GetRectTransform()->SetOffsets({28, 0}, {-28, 0});
    label->Set<&TextStyle::align>(TextAlign::Center);
    label->Set<&TextStyle::bold>(true);
    WidgetParts::ShrinkToFit(*label);
    CenterOnFace(*label->GetRectTransform());
    // Light letters are hard to read with the default tint of disabled buttons.
    if (style.contentColor == std::string_view("ink-light"))
        object.GetComponent<Button>()->disabledTint = {0.82f, 0.85f, 0.83f, 0.85f};
}

static void FillIconButton(SceneObject& object, const Style& style) {
    object.GetComponent<Image>()->SetSprite(SpriteCatalogue::Get(style.sprite));
    auto* icon = WidgetParts::Add(object, "Icon", "center 55%x55%").AddComponent<Icon>();
    icon->SetKeepsAspect(true);
    icon->SetColor(WidgetParts::FindColor(style.contentColor));
    CenterOnFace(*icon->GetRectTransform());
}

[[maybe_unused]] static const bool hasTags = [] {
    constexpr const char* components = "Image, Button, PressEffect";
    for (const Style& style : textButtons)
        LayoutTag(style.tag, components, [=](SceneObject& object) { FillTextButton(object, style); });
    for (const Style& style : iconButtons)
        LayoutTag(style.tag, components, [=](SceneObject& object) { FillIconButton(object, style); });
    return true;
}();

void Button::Click() {
    if (IsUsable()) onClick();
}
