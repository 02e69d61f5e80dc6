/*
 * Defines what each kind of loop animates. Start returns a tween for a single round, and the base
 * class adds the repetition and the ease to it in the first frame. If no target is set, Start
 * looks up the matching component on its own object.
 */
#include "ui/widgets/motion/TweenLoop.h"

#include "app/util/LayoutUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

REFLECT(TweenLoop, Component) {
    FIELDS(duration, loops, loopType, ease);
}
REFLECT(FadeLoop, TweenLoop) {
    OPTIONAL(target);
    FIELDS(endValue);
}
REFLECT(FadeLoopGroup, TweenLoop) {
    OPTIONAL(target);
    FIELDS(endValue);
}
REFLECT(LocalMoveLoop, TweenLoop) {
    OPTIONAL(target);
    FIELDS(moveBy);
}
REFLECT(RotateLoop, TweenLoop) {
    OPTIONAL(target);
}

Tween FadeLoop::Start() {
    return Tween::FadeTo(target ? target : Ref(GetComponent<Graphic>()), endValue, duration);
}

Tween FadeLoopGroup::Start() {
    return Tween::FadeTo(target ? target : Ref(GetComponent<CanvasGroup>()), endValue, duration);
}

Tween LocalMoveLoop::Start() {
    return Tween::MoveBy(target ? target : Ref(GetRectTransform()), moveBy, duration);
}

Tween RotateLoop::Start() {
    const Ref<RectTransform> wheel = target ? target : Ref(GetRectTransform());
    // The pivot must be centred before the turn, or the wheel would swing around its old pivot.
    LayoutUtil::SetPivotKeepPosition(*wheel, {0.5f, 0.5f});
    return Tween::RotateTo(wheel, 360, duration);
}
