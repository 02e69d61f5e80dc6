/*
 * Builds child objects for the layout tags of widgets: Add creates and places an object, and
 * AddImage and AddLabel put a component on it. The new objects belong to the scene below the given
 * parent, and the returned pointers and references only refer to them.
 */
#include "engine/ui/WidgetParts.h"

#include "engine/core/Colors.h"

namespace WidgetParts {

SceneObject& Add(SceneObject& parent, std::string name, std::string_view rect) {
    SceneObject* object = SceneObject::CreateRect(std::move(name), &parent);
    object->GetRectTransform()->Read(rect);
    return *object;
}

Image* AddImage(SceneObject& parent, std::string name, std::string_view rect, std::string_view sprite) {
    auto* image = Add(parent, std::move(name), rect).AddComponent<Image>();
    image->SetSprite(SpriteCatalogue::Get(sprite));
    return image;
}

Label* AddLabel(SceneObject& parent, std::string name, std::string_view color, float size) {
    auto* label = Add(parent, std::move(name), "fill").AddComponent<Label>();
    label->SetColor(FindColor(color));
    label->Set<&TextStyle::size>(size);
    label->Set<&TextStyle::vertical>(TextVerticalAlign::Middle);
    return label;
}

void ShrinkToFit(Label& label) {
    label.Set<&TextStyle::wrap>(false);
    label.Set<&TextStyle::overflow>(TextOverflow::Ellipsis);
    // Together with the limits below, a label of size 30 may take sizes from 30 down to 20.
    label.Set<&TextStyle::bestFit>(true);
    label.Set<&TextStyle::minSize>(20);
    label.Set<&TextStyle::maxSize>(0); // the normal font size
}

Color FindColor(std::string_view name) {
    Color color = {0, 0, 0, 1};
    // The result isn't needed, because an unknown name leaves the black from above.
    Colors::Read(name, color);
    return color;
}

} // namespace WidgetParts
