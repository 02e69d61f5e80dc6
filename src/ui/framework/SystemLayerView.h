#pragma once

#include "ui/framework/BaseLayerView.h"

/// The layer of messages and questions, which can lie on one another.
class SystemLayerView : public BaseLayerView {
public:
    /// Shows a view of its own over those of the same name.
    BaseUIView* ShowStack(const std::string& viewName, const ShowOptions& options);
};
