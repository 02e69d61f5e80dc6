#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"

#include <functional>
#include <string_view>

class Component;
class RectTransform;
class SceneObject;

/// Works on trees of objects and their rectangles.
namespace LayoutUtil {

// Change what a rectangle hangs on and leave it where it is.
void SetPivotKeepPosition(RectTransform& rect, Vec2 pivot);
void SetAnchorsKeepRect(RectTransform& rect, Vec2 min, Vec2 max);

/// The first object below the root with that name or path, near ones before deep ones.
SceneObject* FindDeep(SceneObject* root, std::string_view name);

/// The action may move or destroy what it visits.
void ForeachChildren(SceneObject& object, const std::function<void(SceneObject&)>& action);
/// All below the object, parents first.
void ForeachChildrenRecursive(SceneObject& object, const std::function<void(SceneObject&)>& action);

/// Makes the layout below the host anew when this frame and the next have ended, for views that have just
/// been filled. Then it calls back, unless the host was switched off meanwhile; one that is off already is
/// told at once.
void RebuildLayout_ForChildren(Component* host);
void RebuildLayout_ForChildren(Component* host, RectTransform* rect, Callback<> done);

} // namespace LayoutUtil
