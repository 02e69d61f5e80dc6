/*
 * Rectangle arithmetic, searches and visits in object trees, and delayed layout updates. The two
 * setters work out the new position from the old pivot or anchors, so they read these before
 * changing them. Rebuilding runs as a routine on the host component, which therefore has to be
 * active when it starts.
 */
#include "app/util/LayoutUtil.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutRebuild.h"

namespace LayoutUtil {

namespace {

Routine Rebuild(Ref<RectTransform> rect, Callback<> done) {
    // Two passes, since elements that were resized in the first may need another size in the second.
    for (int pass = 0; pass < 2; ++pass) {
        co_await EndOfFrame();
        // The rectangle may have been destroyed while the routine waited, so it is tested after
        // each wait.
        if (rect) LayoutRebuild::Now(rect->GetObject());
    }
    done();
}

} // namespace

void SetPivotKeepPosition(RectTransform& rect, Vec2 pivot) {
    // With a size delta of 100 and a pivot that goes from 0 to 0.5, the position has to move by
    // 50.
    const Vec2 shift = rect.GetSizeDelta() * (pivot - rect.GetPivot());
    rect.SetPivot(pivot);
    rect.SetAnchoredPosition(rect.GetAnchoredPosition() + shift);
}

void SetAnchorsKeepRect(RectTransform& rect, Vec2 min, Vec2 max) {
    const Vec2 parent = rect.GetParentRect().Size();
    // Offsets count from the anchors. In a parent 200 wide, moving an anchor from 0 to 0.5 takes
    // 100 off the offset.
    const Vec2 offsetMin = rect.GetOffsetMin() + parent * (rect.GetAnchorMin() - min);
    const Vec2 offsetMax = rect.GetOffsetMax() + parent * (rect.GetAnchorMax() - max);
    rect.SetAnchors(min, max);
    rect.SetOffsets(offsetMin, offsetMax);
}

SceneObject* FindDeep(SceneObject* root, std::string_view name) {
    if (!root) return nullptr;
    if (SceneObject* found = root->Find(name)) return found;
    for (SceneObject* child : root->GetChildren()) {
        if (SceneObject* found = FindDeep(child, name)) return found;
    }
    return nullptr;
}

void ForeachChildren(SceneObject& object, const std::function<void(SceneObject&)>& action) {
    // A copy, since `action` may change the object's own list during the loop.
    const std::vector<SceneObject*> children = object.GetChildren();
    for (SceneObject* child : children) {
        if (!child->IsDestroyed()) action(*child);
    }
}

void ForeachChildrenRecursive(SceneObject& object, const std::function<void(SceneObject&)>& action) {
    ForeachChildren(object, [&](SceneObject& child) {
        action(child);
        ForeachChildrenRecursive(child, action);
    });
}

void RebuildLayout_ForChildren(Component* host) {
    RebuildLayout_ForChildren(host, host ? host->GetRectTransform() : nullptr, {});
}

void RebuildLayout_ForChildren(Component* host, RectTransform* rect, Callback<> done) {
    if (host && rect && host->GetObject()->IsActiveInTree()) {
        host->StartRoutine(Rebuild(rect, std::move(done)));
    } else {
        done();
    }
}

} // namespace LayoutUtil
