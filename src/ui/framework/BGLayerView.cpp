/*
 * Swaps backgrounds by showing the new one before hiding the old one, and moves the whole layer
 * below the requester.
 */
#include "ui/framework/BGLayerView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/UIManager.h"

REFLECT(BGLayerView, BaseLayerView) {}

void BGLayerView::ShowBackground(const BGData& background, LayerType requester) {
    // Must be set before Show, because CreateView reads the type from it.
    const BGData previous = std::exchange(shown, background);
    SetSortingOrder(requester);
    Show(shown.BGName, {.initData = shown.BGViewData, .faderAlpha = 0, .tapFaderToClose = false});
    // Under an unchanged name, this would hide the background just shown.
    if (previous.BGName != background.BGName) Hide(previous.BGName, ViewTransitionType::Deactivate);
}

void BGLayerView::HideBackground() {
    SetSortingOrder(LayerType::Panel);
    Hide(shown.BGName, ViewTransitionType::Deactivate);
    shown = {};
}

void BGLayerView::SetSortingOrder(LayerType requester) {
    // Layers sort at their value times 100, so a requester of value 2 gives 199, just under its
    // 200.
    GetComponent<Canvas>()->SetSortingOrder(static_cast<int>(requester) * 100 - 1);
}

BaseUIView* BGLayerView::CreateView(const std::string& viewName) {
    return BaseLayerView::CreateView(shown.Type == BGType::Single ? "DefaultBackground" : viewName);
}
