/*
 * Collects the scene's cameras once, then passes half the rectangle's height on to them whenever
 * that changes.
 */
#include "ui/widgets/lists/AdaptCameraScaler.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/stage/SceneCamera.h"

REFLECT(AdaptCameraScaler, Component) {}

void AdaptCameraScaler::OnCreated() {
    for (SceneCamera* camera : Scenes::FindComponents<SceneCamera>()) allCamera.emplace_back(camera);
}

void AdaptCameraScaler::OnFrame() {
    // The fraction is cut off, so a height of 801 gives 400, and changes below one unit often
    // leave the cameras untouched.
    const int size = static_cast<int>(GetRectTransform()->GetSizeDelta().y * 0.5f);
    if (size <= 0 || size == lastCameraSize) return;
    lastCameraSize = size;
    for (const auto& camera : allCamera) {
        if (camera) camera->halfHeight = static_cast<float>(size);
    }
}
