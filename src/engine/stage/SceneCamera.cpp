/*
 * Turns an object's transform and settings into a Camera for rendering. Enabled cameras register
 * themselves in a shared list, from which GetMain takes the first.
 */
#include "engine/stage/SceneCamera.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Texture.h"
#include "engine/stage/CameraList.h"
#include "engine/stage/Stage.h"

REFLECT(SceneCamera, Component) {
    FIELDS(halfHeight, depth, background, layers);
}

// Cameras are appended when enabled, and GetMain relies on this order.
std::vector<SceneCamera*>& CameraList() {
    static std::vector<SceneCamera*> cameras;
    return cameras;
}

void SceneCamera::OnEnabled() {
    CameraList().push_back(this);
    Frame::RequestDrawing();
}

void SceneCamera::OnDisabled() {
    std::erase(CameraList(), this);
    Frame::RequestDrawing();
}

SceneCamera* SceneCamera::GetMain() {
    return CameraList().empty() ? nullptr : CameraList().front();
}

Affine SceneCamera::GetView() const {
    const Vec2 pixels = target ? target->GetTexture()->GetSize() : Stage::GetSize();
    const Affine look = Camera::LookAt({}, halfHeight * 2, pixels);
    // Applied from right to left: world to the camera's own space, then to pixels. With a
    // halfHeight of 5, an unscaled camera spreads 10 units over the target's height, so 1000
    // pixels give 100 per unit.
    return look * GetTransform()->GetWorldMatrix().Inverse();
}

Rect SceneCamera::GetWorldRect() const {
    const Vec2 pixels = target ? target->GetTexture()->GetSize() : Stage::GetSize();
    return Rect::FromCorners(ScreenToWorld({}), ScreenToWorld(pixels));
}

Camera SceneCamera::ToCamera() const {
    Camera camera;
    camera.view = GetView();
    camera.target = target;
    camera.clear = background;
    camera.passes = passes;
    // Without names, the Camera's default mask stays. Layers numbered 0 and 3 give the mask 9.
    if (!layers.empty()) {
        camera.layers = 0;
        for (const std::string& layer : layers) camera.layers |= 1u << LayerNumber(layer);
    }
    return camera;
}
