/*
 * Passes show requests on to the base layer with a copy of the options whose faderAlpha is 0.
 */
#include "ui/framework/BroadcastLayerView.h"

#include "engine/core/Reflect.h"
#include "ui/framework/UIManager.h"

REFLECT(BroadcastLayerView, BaseLayerView) {}

BaseUIView* BroadcastLayerView::Show(const std::string& viewName, const ShowOptions& options) {
    ShowOptions own = options;
    own.faderAlpha = 0;
    return BaseLayerView::Show(viewName, own);
}
