#include "ui/widgets/lists/AspectRatioScaler.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/stage/Stage.h"

REFLECT(AspectRatioScaler, Component) {}

void AspectRatioScaler::OnCreated() {
    GetRectTransform()->SetSize({1280, 800});
    OnFrame();
}

void AspectRatioScaler::OnFrame() {
    const Vec2 screen = Stage::GetSize();
    if (screen.x <= 0 || screen.y <= 0) return;
    // The screen's aspect ratio relative to 16:10. The image has to grow if the screen is wider or narrower.
    const float share = 10 * screen.x / (16 * screen.y);
    const float scale = std::max(share, 1 / share);
    if (std::abs(scale - lastScale) <= 0.00001f) return;
    lastScale = scale;
    GetTransform()->SetLocalScale({scale, scale});
}
