/*
 * Creates and arranges UI objects from code. New builds an object from a layout, SetCanvasLayer
 * gives it a sorting order of its own, and the Align functions and DockParent place it within its
 * parent. The functions for texts and loading circles combine these steps.
 */
#include "ui/framework/UIHelper.h"

#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/widgets/motion/LoadingCircle.h"

DefaultAssets& UIHelper::Assets() {
    return *DefaultAssets::Instance();
}

SceneObject* UIHelper::New(const std::string& layoutName, SceneObject* parent) {
    const auto layout = Layout::Get("views/" + layoutName);
    if (!layout) return nullptr;
    SceneObject* object = layout->Create(parent);
    if (!parent) Scenes::Adopt(object); // makes it a root of the scene
    // Keeps the part after the last slash, so "shop/ItemView" becomes "ItemView". Without a slash,
    // rfind returns npos, and npos + 1 wraps to 0, which keeps the whole name.
    object->name = layoutName.substr(layoutName.rfind('/') + 1);
    return object;
}

Canvas* UIHelper::SetCanvasLayer(SceneObject* object, const std::string& sortingLayer, int order) {
    auto* canvas = object->GetComponent<Canvas>();
    // An existing canvas is reused, so a repeated call just changes its layer and order.
    if (!canvas) canvas = object->AddComponent<Canvas>();
    canvas->SetSortsItself(true);
    canvas->SetSortingLayer(sortingLayer);
    canvas->SetSortingOrder(order);
    return canvas;
}

void UIHelper::SetTopLayer(SceneObject* object) {
    SetCanvasLayer(object, "ObjectOverUI", 9999);
}

// Pivot and anchor are fractions of the object and of its parent, counted from the lower left.
// With {1, 1} for both, the two upper right corners coincide.
static void Align(SceneObject* object, Vec2 pivot, Vec2 anchor, Vec2 distance = {}) {
    RectTransform* rect = object->GetRectTransform();
    rect->SetPivot(pivot);
    rect->SetAnchors(anchor, anchor);
    rect->SetAnchoredPosition(distance);
}

void UIHelper::AlignCenter(SceneObject* object) {
    Align(object, {0.5f, 0.5f}, {0.5f, 0.5f});
}
void UIHelper::AlignRight(SceneObject* object) {
    Align(object, {1, 0.5f}, {1, 0.5f});
}
void UIHelper::AlignTopRight(SceneObject* object) {
    Align(object, {1, 1}, {1, 1});
}
void UIHelper::AlignBottom(SceneObject* object) {
    Align(object, {0.5f, 0.5f}, {0.5f, 0});
}
void UIHelper::DockParent(SceneObject* object) {
    object->GetRectTransform()->SetPivot({0.5f, 0.5f});
    object->GetRectTransform()->Read("fill");
}

Label* UIHelper::CreateDockedText(SceneObject* parent) {
    SceneObject* object = SceneObject::CreateRect("Text", parent);
    DockParent(object);
    auto* label = object->AddComponent<Label>();
    label->Set<&TextStyle::size>(32);
    label->Set<&TextStyle::align>(TextAlign::Center);
    label->Set<&TextStyle::vertical>(TextVerticalAlign::Middle);
    return label;
}

LoadingCircle* UIHelper::CreateCenterLoadingCircle(SceneObject* parent, bool isActive) {
    auto* circle = New<LoadingCircle>("LoadingCircle", parent);
    AlignCenter(circle->GetObject());
    circle->GetObject()->SetActive(isActive);
    return circle;
}

LoadingCircle* UIHelper::CreatePageLoadingCircle(SceneObject* parent, bool isActive) {
    auto* circle = CreateCenterLoadingCircle(parent, isActive);
    // Replaces the centring: the circle's lower right corner is now 60 units to the left of its
    // parent's and 20 above it. The scale below shrinks the circle towards this pivot, so these
    // distances stay the same.
    Align(circle->GetObject(), {1, 0}, {1, 0}, {-60, 20});
    circle->GetTransform()->SetLocalScale({0.6f, 0.6f});
    return circle;
}
