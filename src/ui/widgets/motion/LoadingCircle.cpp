/*
 * Looks up the icon once, centres its pivot and turns it clockwise in each frame; without an icon
 * it does nothing.
 */
#include "ui/widgets/motion/LoadingCircle.h"

#include "app/util/LayoutUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

REFLECT(LoadingCircle, Component) {}

void LoadingCircle::OnCreated() {
    const SceneObject* child = GetObject()->Find("Icon");
    icon = child ? child->GetRectTransform() : nullptr;
    if (icon) LayoutUtil::SetPivotKeepPosition(*icon, {0.5f, 0.5f});
}

void LoadingCircle::OnFrame() {
    if (!icon) return;
    // The remainder keeps the angle from growing without limit.
    icon->SetLocalRotation(std::fmod(icon->GetLocalRotation() - 360 * Clock::Delta(), 360.0f));
}
