#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"

#include <functional>
#include <string_view>

class Component;
class RectTransform;
class SceneObject;

/// Helpers for trees of objects and their rectangles.
namespace LayoutUtil {

// Change a rectangle's pivot or anchors without moving it.
void SetPivotKeepPosition(RectTransform& rect, Vec2 pivot);
void SetAnchorsKeepRect(RectTransform& rect, Vec2 min, Vec2 max);

/// Finds an object below `root` by name or path: first among the children, then in each child's tree.
SceneObject* FindDeep(SceneObject* root, std::string_view name);

/// Calls `action` for each child, which it may move or destroy.
void ForeachChildren(SceneObject& object, const std::function<void(SceneObject&)>& action);
/// The same for all objects below, parents first.
void ForeachChildrenRecursive(SceneObject& object, const std::function<void(SceneObject&)>& action);

/// Updates the layout of `rect`, by default that of `host`, at the end of this frame and of the next, for
/// views that have just been filled. Then calls `done`. If `host` is already inactive, `done` is called at
/// once. If `host` is deactivated meanwhile, `done` isn't called.
void RebuildLayout_ForChildren(Component* host);
void RebuildLayout_ForChildren(Component* host, RectTransform* rect, Callback<> done);

} // namespace LayoutUtil
