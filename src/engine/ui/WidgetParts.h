#pragma once

#include "engine/core/Layout.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// Adds what widgets consist of, in the style of the client. For their layout tags.
///
/// Names of parts begin with a capital, so that no field of a view takes them for the object it means. Only
/// texts are "label", for those who want to refer to them.
namespace WidgetParts {

/// `rect` is written as in layouts.
SceneObject& Add(SceneObject& parent, std::string name, std::string_view rect);
Image* AddImage(SceneObject& parent, std::string name, std::string_view rect, std::string_view sprite);
/// Fills its parent and is written in the middle of its height.
Label* AddLabel(SceneObject& parent, std::string name, std::string_view color, float size);
/// A long text gets smaller, down to what can still be read. Only then it breaks, and at last it ends in "…".
void ShrinkToFit(Label& label);

/// A colour by its name in layouts; black without one.
Color FindColor(std::string_view name);

} // namespace WidgetParts
