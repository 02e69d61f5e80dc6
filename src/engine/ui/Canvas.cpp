/*
 * Collects the graphics below a canvas in drawing order and draws them from one mesh buffer.
 * MarkStructure only flags the order as outdated; the next Draw or GetGraphics rebuilds it by
 * walking the tree, which hands opacity, clipping and mask depth down to the graphics. Draw then
 * updates the changed graphics, renews the order of their items if needed, and passes the buffer
 * to the renderer. A nested canvas that isn't a root draws nothing and forwards its marks to its
 * root.
 */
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

/// What an object inherits from the groups and masks above it.
struct Canvas::InheritedState {
    float alpha = 1;
    // In the canvas's own units; empty if nothing clips.
    std::optional<Rect> clip = {};
    std::uint8_t maskLevel = 0;
};

Canvas::Canvas()
    : buffer(std::make_unique<MeshBuffer>()) {}

// Defined here because the unique_ptr needs the complete MeshBuffer, which the header only
// declares.
Canvas::~Canvas() = default;

Canvas* Canvas::FindNearest(const SceneObject* object) {
    // Each new graphic walks over all components above it, so types are compared directly, which is cheaper
    // than a dynamic_cast.
    for (; object; object = object->GetParent()) {
        for (Component* component : object->GetComponents()) {
            // Matches the exact type, so a class derived from Canvas isn't found.
            if (typeid(*component) != typeid(Canvas)) continue;
            auto* canvas = static_cast<Canvas*>(component);
            if (!canvas->isRemoved) return canvas;
        }
    }
    return nullptr;
}

Canvas* Canvas::GetParentCanvas() const {
    return FindNearest(GetObject()->GetParent());
}

// If C is inside B, B inside A, and only B sorts itself, an object in C gets B.
Canvas* Canvas::Of(const SceneObject* object) {
    Canvas* canvas = FindNearest(object);
    while (canvas && !canvas->IsRoot()) canvas = canvas->GetParentCanvas();
    return canvas;
}

bool Canvas::IsRoot() const {
    return sortsItself || !GetParentCanvas();
}

Canvas::Mode Canvas::GetMode() const {
    const Canvas* outer = GetParentCanvas();
    // The canvas's own mode is kept while it is nested and counts again once it has no canvas
    // above.
    return outer ? outer->GetMode() : mode;
}

void Canvas::SetMode(Mode value) {
    if (mode == value) return;
    mode = value;
    if (IsActiveAndEnabled()) FitToScreen();
    MarkStructure();
}

void Canvas::SetSortsItself(bool value) {
    if (sortsItself == value) return;
    sortsItself = value;
    MarkStructure();
    // A canvas that now sorts itself is a root, so its own mark goes no further. The canvas above
    // must still drop or take in the graphics.
    if (Canvas* outer = GetParentCanvas()) outer->MarkStructure();
}

bool Canvas::IsOverlay() const {
    const Mode shown = GetMode();
    return shown == Mode::Overlay || (shown == Mode::Camera && !SceneCamera::GetMain());
}

void Canvas::OnEnabled() {
    Drawable::OnEnabled();
    Stage::onResized.Set(this, &Canvas::FitToScreen);
    FitToScreen();
    MarkStructure();
}

void Canvas::OnDisabled() {
    Drawable::OnDisabled();
    Stage::onResized.Remove(this, &Canvas::FitToScreen);
    MarkStructure();
}

/// The canvas's graphics join the next canvas above.
void Canvas::OnDestroyed() {
    // Has to be set first, or FindNearest could return this canvas again when the graphics look
    // for a new one.
    isRemoved = true;
    for (Graphic* graphic : GetComponentsInChildren<Graphic>(true)) {
        if (graphic->canvas == this) graphic->JoinCanvas();
    }
}

void Canvas::OnLateFrame() {
    // The camera or the parent may have moved. All other canvases depend only on the screen's size.
    if (mode == Mode::Camera || GetObject()->GetParent()) FitToScreen();
}

void Canvas::OnParentChanged() {
    DrawList::SortLater();
    FitToScreen();
    MarkStructure();
}

float Canvas::GetScaleFactor() const {
    const Canvas* outer = GetParentCanvas();
    return outer ? outer->GetScaleFactor() : scaleFactor;
}

void Canvas::SetScaleFactor(float factor) {
    // The screen's size is divided by the factor, so it must stay positive.
    if (factor <= 0 || scaleFactor == factor) return;
    scaleFactor = factor;
    FitToScreen();
}

void Canvas::FitToScreen() {
    RectTransform* rect = GetRectTransform();
    // World canvases and nested ones keep the place that their transform gives them.
    if (!rect || mode == Mode::World || GetParentCanvas()) return;
    const Vec2 screen = Stage::GetSize();
    rect->SetAnchors({0, 0}, {0, 0});
    rect->SetPivot({0.5f, 0.5f});
    // A screen of 1920 x 1080 at factor 2 gives 960 x 540 layout units, which the matrix below
    // scales back to the full screen. It puts the pivot at the middle of the screen, so the pivot
    // must be the center.
    rect->SetSizeDelta(screen / scaleFactor);
    const SceneCamera* camera = mode == Mode::Camera ? SceneCamera::GetMain() : nullptr;
    const Affine onScreen = Affine::From(screen / 2, 0, {scaleFactor, scaleFactor});
    // The inverse view moves the canvas to where the camera sees it filling the screen.
    rect->SetWorldMatrix(camera ? camera->GetView().Inverse() * onScreen : onScreen);
}

Affine Canvas::GetToScreen() const {
    return GetWorldToScreen() * GetTransform()->GetWorldMatrix();
}
Affine Canvas::GetWorldToScreen() const {
    // Without a main camera, world units count as pixels, even in World mode.
    const SceneCamera* camera = IsOverlay() ? nullptr : SceneCamera::GetMain();
    return camera ? camera->GetView() : Affine();
}

Vec2 Canvas::ScreenToWorld(Vec2 pixel) const {
    const SceneCamera* camera = IsOverlay() ? nullptr : SceneCamera::GetMain();
    return camera ? camera->ScreenToWorld(pixel) : pixel;
}

// Cheap to call repeatedly, because any number of marks before the next drawing lead to one
// Arrange.
void Canvas::MarkStructure() {
    isArranged = false;
    Frame::RequestDrawing();
    // A nested canvas is drawn by its root canvas, which Of returns. It has to be marked, too.
    if (GetObject() && !IsRoot()) {
        if (Canvas* root = Of(GetObject())) root->MarkStructure();
    }
}

// Works between drawings, too. The next Arrange refills the returned vector, so don't keep its
// contents across structural changes.
const std::vector<Graphic*>& Canvas::GetGraphics() {
    if (!isArranged) Arrange();
    return graphics;
}

void Canvas::Arrange() {
    itemOrder.clear();
    graphics.clear();
    steps.clear();
    // Groups above the canvas still fade it, but clipping and masks from above aren't passed in.
    // This matters for a nested canvas that sorts itself.
    Collect(*GetObject(), {.alpha = CanvasGroup::GetTotalAlpha(GetObject()->GetParent())});
    isArranged = true;
}

// The state is passed by value, so changes for one object reach its children but not its siblings.
void Canvas::Collect(const SceneObject& object, InheritedState inherited) {
    if (!object.IsActiveInTree()) return;
    // Skips nested canvases that sort themselves, since they draw their own graphics, and disabled ones,
    // whose graphics are hidden.
    const auto* nested = object.GetComponent<Canvas>();
    if (nested && nested != this && (nested->sortsItself || !nested->IsEnabled())) return;
    for (const Component* component : object.GetComponents()) {
        const auto* group = component->As<CanvasGroup>();
        if (!group || !group->IsActiveAndEnabled()) continue;
        // With 0.5 from above and 0.8 here, the result is 0.8 instead of 0.4.
        if (group->ignoresParents) inherited.alpha = 1;
        inherited.alpha *= group->GetAlpha();
    }
    // Comes before the masks are applied, so an object's own graphics aren't masked or clipped by
    // it. It also resets maskStep, which is why the step is set afterwards.
    Graphic* maskGraphic = CollectGraphics(object, inherited);
    const auto* mask = object.GetComponent<Mask>();
    // Without an active graphic there is no shape, and the mask has no effect.
    const bool isMask = mask && mask->IsActiveAndEnabled() && maskGraphic;
    if (isMask) {
        maskGraphic->maskStep = mask->showsGraphic ? MaskStep::Open : MaskStep::OpenHidden;
        maskGraphic->QueueUpdate();
        ++inherited.maskLevel;
    }
    const auto* rectMask = object.GetComponent<RectMask>();
    if (rectMask && rectMask->IsActiveAndEnabled() && object.GetRectTransform()) {
        // Converts the mask's corners to the canvas's units, in which nested clips can be
        // intersected: 0 to 100 and 50 to 150 leave 50 to 100.
        const Affine toCanvas =
            GetTransform()->GetWorldMatrix().Inverse() * object.GetTransform()->GetWorldMatrix();
        const Rect own = object.GetRectTransform()->GetRect();
        const Rect area = Rect::FromCorners(toCanvas * own.Min(), toCanvas * own.Max());
        inherited.clip = inherited.clip ? inherited.clip->Intersect(area) : area;
    }
    for (const SceneObject* child : object.GetChildren()) Collect(*child, inherited);
    // Follows all children, so that the steps read: mask, content, end of mask.
    if (isMask) steps.push_back({.graphic = maskGraphic, .isMaskEnd = true});
}

/// Collects the object's own graphics. Returns the first of them, whose shape is used if the object
/// has a Mask.
Graphic* Canvas::CollectGraphics(const SceneObject& object, const InheritedState& inherited) {
    Graphic* first = nullptr;
    for (Component* component : object.GetComponents()) {
        auto* graphic = component->As<Graphic>();
        if (!graphic || !graphic->IsActiveAndEnabled()) continue;
        // The graphic may still belong to another canvas. Without a rectangle, it can't belong to any.
        if (graphic->canvas != this) graphic->JoinCanvas();
        if (graphic->canvas != this) continue;
        graphics.push_back(graphic);
        steps.push_back({.graphic = graphic, .isMaskEnd = false});
        if (!first) first = graphic;
        // A graphic that isn't maskable escapes clips and masks but still fades with its groups.
        const InheritedState state =
            graphic->isMaskable ? inherited : InheritedState{.alpha = inherited.alpha};
        // Only graphics whose state differs are queued, so rearranging doesn't rebuild all meshes.
        const bool isChanged = graphic->groupAlpha != state.alpha || graphic->clip != state.clip ||
                               graphic->maskLevel != state.maskLevel || graphic->maskStep != MaskStep::None;
        if (isChanged) {
            graphic->groupAlpha = state.alpha;
            graphic->clip = state.clip;
            graphic->maskLevel = state.maskLevel;
            graphic->maskStep = MaskStep::None; // Collect sets it again if the graphic is a mask
            graphic->QueueUpdate();
        }
    }
    return first;
}

void Canvas::Draw(Renderer& renderer) {
    if (!IsRoot()) return;
    if (!isArranged) Arrange();
    if (!changedGraphics.empty()) {
        const Affine toCanvas = GetTransform()->GetWorldMatrix().Inverse();
        // The size is read on each pass, so a graphic that is added during an update is still
        // handled before the list is cleared.
        for (std::size_t i = 0; i < changedGraphics.size(); ++i) {
            const bool hasNewItems = changedGraphics[i]->Update(*buffer, toCanvas);
            // The old order no longer fits the graphic's items and is rebuilt below from the same
            // steps.
            if (hasNewItems) itemOrder.clear();
        }
        changedGraphics.clear();
    }
    if (itemOrder.empty()) {
        // A mask's graphic is asked twice: for the items that open the mask and for those that end
        // it.
        for (const Step& step : steps) step.graphic->AddItems(itemOrder, step.isMaskEnd);
        buffer->SetOrder(itemOrder);
    }
    renderer.Draw(*buffer, GetTransform()->GetWorldMatrix());
}
