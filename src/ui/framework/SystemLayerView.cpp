/*
 * Opens a further instance of a view by reusing a hidden one or creating one.
 */
#include "ui/framework/SystemLayerView.h"

#include "engine/core/Reflect.h"

REFLECT(SystemLayerView, BaseLayerView) {}

BaseUIView* SystemLayerView::ShowStack(const std::string& viewName, const ShowOptions& options) {
    return ProcceedNewView(FindOrCreate(viewName, Reuse::Hidden), viewName, options);
}
