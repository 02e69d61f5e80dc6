#include "engine/ui/Canvas.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/MeshBuffer.h"
#include "engine/graphics/Renderer.h"
#include "engine/stage/DrawList.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/Stage.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"

REFLECT(Canvas::Mode) {
    VALUES(Overlay, Camera, World);
}
REFLECT(Canvas, Drawable) {
    FIELDS(mode, sortsItself);
}

/// What lies around a part of the tree.
struct Canvas::Surrounding {
    float alpha = 1;
    std::optional<Rect> clip = {};
    std::uint8_t maskLevel = 0;
};

Canvas::Canvas()
    : buffer(std::make_unique<MeshBuffer>()) {}

Canvas::~Canvas() = default;

Canvas* Canvas::Of(const SceneObject* object) {
    for (; object; object = object->GetParent()) {
        Canvas* canvas = object->GetComponent<Canvas>();
        if (canvas && canvas->IsRoot()) return canvas;
    }
    return nullptr;
}

const Canvas* Canvas::GetOuter() const {
    const SceneObject* parent = GetObject()->GetParent();
    return parent ? parent->GetComponentInParents<Canvas>() : nullptr;
}

bool Canvas::IsRoot() const {
    return sortsItself || !GetOuter();
}

void Canvas::OnEnabled() {
    Drawable::OnEnabled();
    if (const Canvas* outer = GetOuter()) {
        // What lies in another canvas is shown as that is, also when it sorts by itself.
        mode = outer->mode;
        scaleFactor = outer->scaleFactor;
    } else {
        Stage::onResized.Set(this, &Canvas::FitScreen);
        FitScreen();
    }
    for (Graphic* graphic : GetComponentsInChildren<Graphic>()) {
        if (graphic->canvas != Of(graphic->GetObject())) graphic->JoinCanvas();
    }
    MarkStructure();
}

void Canvas::OnDisabled() {
    Drawable::OnDisabled();
    Stage::onResized.Remove(this, &Canvas::FitScreen);
}

void Canvas::OnLateFrame() {
    // The camera, or what holds the canvas, may have moved. All others only follow the screen's size.
    if (mode == Mode::Camera || GetObject()->GetParent()) FitScreen();
}

void Canvas::OnParentChanged() {
    DrawList::SortLater();
    MarkStructure();
}

void Canvas::SetScaleFactor(float factor) {
    if (factor <= 0 || scaleFactor == factor) return;
    scaleFactor = factor;
    FitScreen();
}

void Canvas::FitScreen() {
    RectTransform* rect = GetRectTransform();
    if (!rect || mode == Mode::World || GetOuter()) return;
    const Vec2 screen = Stage::GetSize();
    rect->SetAnchors({0, 0}, {0, 0});
    rect->SetPivot({0.5f, 0.5f});
    rect->SetSizeDelta(screen / scaleFactor);
    const SceneCamera* camera = mode == Mode::Camera ? SceneCamera::GetMain() : nullptr;
    const Affine onScreen = Affine::From(screen / 2, 0, {scaleFactor, scaleFactor});
    rect->SetWorldMatrix(camera ? camera->GetView().Inverse() * onScreen : onScreen);
}

Affine Canvas::GetToScreen() const {
    const Affine& world = GetTransform()->GetWorldMatrix();
    const SceneCamera* camera = mode == Mode::Overlay ? nullptr : SceneCamera::GetMain();
    return camera ? camera->GetView() * world : world;
}

Vec2 Canvas::ScreenToWorld(Vec2 pixel) const {
    const SceneCamera* camera = mode == Mode::Overlay ? nullptr : SceneCamera::GetMain();
    return camera ? camera->ScreenToWorld(pixel) : pixel;
}

void Canvas::MarkStructure() {
    isArranged = false;
    Frame::RequestDrawing();
    // One that draws with another canvas passes the word on.
    if (GetObject() && !IsRoot()) {
        if (Canvas* root = Of(GetObject())) root->MarkStructure();
    }
}

const std::vector<Graphic*>& Canvas::GetGraphics() {
    if (!isArranged) Arrange();
    return graphics;
}

void Canvas::Arrange() {
    isArranged = true;
    order.clear();
    graphics.clear();
    steps.clear();
    Collect(*GetObject(), {});
}

void Canvas::Collect(const SceneObject& object, Surrounding surrounding) {
    if (!object.IsActiveInTree()) return;
    for (const Component* component : object.GetComponents()) {
        const auto* group = dynamic_cast<const CanvasGroup*>(component);
        if (!group || !group->IsActiveAndEnabled()) continue;
        surrounding.alpha = (group->ignoresParents ? 1 : surrounding.alpha) * group->GetAlpha();
    }
    Graphic* mask = nullptr;
    for (Component* component : object.GetComponents()) {
        if (!component->IsActiveAndEnabled()) continue;
        if (auto* graphic = dynamic_cast<Graphic*>(component)) {
            graphics.push_back(graphic);
            steps.push_back({graphic, false});
            mask = mask ? mask : graphic;
            const Surrounding around = graphic->isMaskable ? surrounding : Surrounding{surrounding.alpha};
            if (graphic->groupAlpha != around.alpha || graphic->clip != around.clip ||
                graphic->maskLevel != around.maskLevel || graphic->maskStep != MaskStep::None) {
                graphic->groupAlpha = around.alpha;
                graphic->clip = around.clip;
                graphic->maskLevel = around.maskLevel;
                graphic->maskStep = MaskStep::None;
                graphic->MarkMoved();
            }
        } else if (const auto* canvas = dynamic_cast<Canvas*>(component)) {
            if (canvas != this && canvas->sortsItself) return;
        }
    }
    const auto* shape = object.GetComponent<Mask>();
    const bool isMask = shape && shape->IsActiveAndEnabled() && mask;
    if (isMask) {
        mask->maskStep = shape->showsGraphic ? MaskStep::Open : MaskStep::OpenHidden;
        mask->MarkMoved();
        ++surrounding.maskLevel;
    }
    const auto* window = object.GetComponent<RectMask>();
    if (window && window->IsActiveAndEnabled() && object.GetRectTransform()) {
        const Affine toCanvas =
            GetTransform()->GetWorldMatrix().Inverse() * object.GetTransform()->GetWorldMatrix();
        const Rect own = object.GetRectTransform()->GetRect();
        const Rect area = Rect::FromCorners(toCanvas * own.Min(), toCanvas * own.Max());
        surrounding.clip = surrounding.clip ? surrounding.clip->Intersect(area) : area;
    }
    for (const SceneObject* child : object.GetChildren()) Collect(*child, surrounding);
    if (isMask) steps.push_back({mask, true});
}

void Canvas::Draw(Renderer& renderer) {
    if (!IsRoot()) return;
    if (!isArranged) Arrange();
    if (!changed.empty()) {
        const Affine toCanvas = GetTransform()->GetWorldMatrix().Inverse();
        for (std::size_t i = 0; i < changed.size(); ++i) {
            if (changed[i]->Update(*buffer, toCanvas)) order.clear();
        }
        changed.clear();
    }
    if (order.empty()) {
        for (const Step& step : steps) step.graphic->AddItems(order, step.isMaskEnd);
        buffer->SetOrder(order);
    }
    renderer.Draw(*buffer, GetTransform()->GetWorldMatrix());
}
