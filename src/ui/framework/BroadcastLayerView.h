#pragma once

#include "ui/framework/BaseLayerView.h"

/// The layer of broadcasts, which never take the player's attention by force.
class BroadcastLayerView : public BaseLayerView {
public:
    /// Dims nothing, whatever the options say.
    BaseUIView* Show(const std::string& viewName, const ShowOptions& options) override;
};
