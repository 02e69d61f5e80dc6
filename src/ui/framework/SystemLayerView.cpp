#include "ui/framework/SystemLayerView.h"

#include "engine/core/Reflect.h"

REFLECT(SystemLayerView, BaseLayerView) {}

BaseUIView* SystemLayerView::ShowStack(const std::string& viewName, const ShowOptions& options) {
    return ProcceedNewView(FindOrMake(viewName, false), viewName, options);
}
