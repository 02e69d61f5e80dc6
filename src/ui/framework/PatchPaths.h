#pragma once

#include "engine/core/SceneObject.h"

#include <string_view>
#include <vector>

/// Finds the objects that a server means, switched off or not:
///
///     "Panel/Button"     every child "Button" of every child "Panel"; nothing for the parent itself
///     "Item#1/%label"    the second child "Item", and in it all whose names end with "label"
///     "/Canvas/Panel"    the same from the roots of the scene
///     "!Canvas/Panel"    one that is switched on, wherever it is
///     "regex-Shop.*Title"    those whose whole path, from the parent's own name down to a leaf, has such a
///     part
///
/// Throws std::out_of_range for a number that there isn't.
namespace PatchPaths {

std::vector<Ref<SceneObject>> FindChildAtPath(SceneObject& parent, std::string_view path);

} // namespace PatchPaths
