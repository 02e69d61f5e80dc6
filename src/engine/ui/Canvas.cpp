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
    PROPERTY(mode, GetMode, SetMode);
    PROPERTY(sortsItself, SortsItself, SetSortsItself);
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

Canvas* Canvas::FindNearest(const SceneObject* object) {
    // Every graphic that appears asks all components above it, so this compares the types alone.
    for (; object; object = object->GetParent()) {
        for (Component* component : object->GetComponents()) {
            if (typeid(*component) != typeid(Canvas)) continue;
            auto* canvas = static_cast<Canvas*>(component);
            if (!canvas->isTakenOff) return canvas;
        }
    }
    return nullptr;
}

Canvas* Canvas::GetOuter() const {
    return FindNearest(GetObject()->GetParent());
}

Canvas* Canvas::Of(const SceneObject* object) {
    Canvas* canvas = FindNearest(object);
    while (canvas && !canvas->IsRoot()) canvas = canvas->GetOuter();
    return canvas;
}

bool Canvas::IsRoot() const {
    return sortsItself || !GetOuter();
}

Canvas::Mode Canvas::GetMode() const {
    const Canvas* outer = GetOuter();
    return outer ? outer->GetMode() : mode;
}

void Canvas::SetMode(Mode value) {
    if (mode == value) return;
    mode = value;
    if (IsActiveAndEnabled()) FitScreen();
    MarkStructure();
}

void Canvas::SetSortsItself(bool value) {
    if (sortsItself == value) return;
    sortsItself = value;
    MarkStructure();
    if (Canvas* outer = GetOuter()) outer->MarkStructure();
}

bool Canvas::IsOverlay() const {
    const Mode shown = GetMode();
    return shown == Mode::Overlay || (shown == Mode::Camera && !SceneCamera::GetMain());
}

void Canvas::OnEnabled() {
    Drawable::OnEnabled();
    Stage::onResized.Set(this, &Canvas::FitScreen);
    FitScreen();
    MarkStructure();
}

void Canvas::OnDisabled() {
    Drawable::OnDisabled();
    Stage::onResized.Remove(this, &Canvas::FitScreen);
    MarkStructure();
}

/// What lies on it goes to the canvas above.
void Canvas::OnDestroyed() {
    isTakenOff = true;
    for (Graphic* graphic : GetComponentsInChildren<Graphic>(true)) {
        if (graphic->canvas == this) graphic->JoinCanvas();
    }
}

void Canvas::OnLateFrame() {
    // The camera, or what holds the canvas, may have moved. All others only follow the screen's size.
    if (mode == Mode::Camera || GetObject()->GetParent()) FitScreen();
}

void Canvas::OnParentChanged() {
    DrawList::SortLater();
    FitScreen();
    MarkStructure();
}

float Canvas::GetScaleFactor() const {
    const Canvas* outer = GetOuter();
    return outer ? outer->GetScaleFactor() : scaleFactor;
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
    return GetWorldToScreen() * GetTransform()->GetWorldMatrix();
}
Affine Canvas::GetWorldToScreen() const {
    const SceneCamera* camera = IsOverlay() ? nullptr : SceneCamera::GetMain();
    return camera ? camera->GetView() : Affine();
}

Vec2 Canvas::ScreenToWorld(Vec2 pixel) const {
    const SceneCamera* camera = IsOverlay() ? nullptr : SceneCamera::GetMain();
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
    order.clear();
    graphics.clear();
    steps.clear();
    Collect(*GetObject(), {CanvasGroup::GetWholeAlpha(GetObject()->GetParent())});
    isArranged = true;
}

void Canvas::Collect(const SceneObject& object, Surrounding surrounding) {
    if (!object.IsActiveInTree()) return;
    // What lies on another sheet, or on one that is switched off, isn't shown here.
    const auto* sheet = object.GetComponent<Canvas>();
    if (sheet && sheet != this && (sheet->sortsItself || !sheet->IsEnabled())) return;
    for (const Component* component : object.GetComponents()) {
        const auto* group = component->As<CanvasGroup>();
        if (!group || !group->IsActiveAndEnabled()) continue;
        surrounding.alpha = (group->ignoresParents ? 1 : surrounding.alpha) * group->GetAlpha();
    }
    Graphic* mask = nullptr;
    for (Component* component : object.GetComponents()) {
        auto* graphic = component->As<Graphic>();
        if (!graphic || !graphic->IsActiveAndEnabled()) continue;
        // Until now it may have been shown on another sheet; without a rectangle it is on none.
        if (graphic->canvas != this) graphic->JoinCanvas();
        if (graphic->canvas != this) continue;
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
