#pragma once

#include "ui/framework/BaseLayerView.h"

/// The layer of messages and questions, which can be stacked.
class SystemLayerView : public BaseLayerView {
public:
    /// Shows another instance of the view, above those that are open.
    BaseUIView* ShowStack(const std::string& viewName, const ShowOptions& options);
};
