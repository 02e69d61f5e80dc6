#pragma once

#include "ui/framework/BaseLayerView.h"

/// The layer of broadcasts, which never interrupt the player.
class BroadcastLayerView : public BaseLayerView {
public:
    /// Ignores faderAlpha: broadcasts dim nothing.
    BaseUIView* Show(const std::string& viewName, const ShowOptions& options) override;
};
