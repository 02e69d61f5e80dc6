/*
 * Compares the size of the AdaptCameraScaler's rectangle with the design size in each frame, and
 * disables itself on the first frame if there is no such parent.
 */
#include "ui/widgets/lists/AdaptBackgroundScaler.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/widgets/lists/AdaptCameraScaler.h"

REFLECT(AdaptBackgroundScaler, Component) {}

static constexpr Vec2 design = {1500, 800};

void AdaptBackgroundScaler::OnFirstFrame() {
    adaptCameraScaler = GetComponentInParents<AdaptCameraScaler>();
    if (!adaptCameraScaler) SetEnabled(false);
}

void AdaptBackgroundScaler::OnFrame() {
    if (!adaptCameraScaler) return;
    const Vec2 share = adaptCameraScaler->GetRectTransform()->GetSizeDelta() / design;
    // The larger share wins, so that no edge stays uncovered: 1800 x 800 gives 1.2 and 1, and the
    // background is scaled by 1.2.
    const float scale = std::max(share.x, share.y);
    if (scale <= 0 || std::abs(scale - lastScale) <= 0.00001f) return;
    lastScale = scale;
    GetTransform()->SetLocalScale({scale, scale});
}
