#pragma once

#include "engine/core/SceneObject.h"

#include <string_view>
#include <vector>

/// Finds objects by the paths in server patches. Except for the last two forms, they may be inactive:
///
///     ""                     the parent itself
///     "Panel/Button"         every child "Button" of every child "Panel"
///     "Item#1/%label"        in the second child "Item", all children whose names end with "label"
///     "/Canvas/Panel"        the same, starting at the roots of the scene
///     "!Canvas/Panel"        the first active object with this path, anywhere
///     "regex-Shop.*Title"    the same for each match in the paths of all leaves: "Shop/Panel/Title"
///
/// Throws std::out_of_range if the number after "#" is too large, or std::invalid_argument for a bad regex.
namespace PatchPaths {

std::vector<Ref<SceneObject>> FindChildAtPath(SceneObject& parent, std::string_view path);

} // namespace PatchPaths
