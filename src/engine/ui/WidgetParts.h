#pragma once

#include "engine/core/Layout.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// Adds the parts of widgets in the client's style. Used by the widgets' layout tags.
///
/// Names of parts start with a capital letter, so that no field of a view is bound to them by mistake. Only
/// texts are called "label", so that fields can refer to them.
namespace WidgetParts {

/// `rect` is written as in layouts.
SceneObject& Add(SceneObject& parent, std::string name, std::string_view rect);
Image* AddImage(SceneObject& parent, std::string name, std::string_view rect, std::string_view sprite);
/// The label fills its parent, and its text is vertically centred.
Label* AddLabel(SceneObject& parent, std::string name, std::string_view color, float size);
/// Makes a text that is too long shrink to the smallest readable size first, then wrap, and finally
/// end in "…".
void ShrinkToFit(Label& label);

/// The colour with this name in layouts; black if there is none.
Color FindColor(std::string_view name);

} // namespace WidgetParts
