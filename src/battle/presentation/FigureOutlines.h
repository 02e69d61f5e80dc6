#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <memory>

class RenderPass;

/// Lets the camera on its object draw lines around the figures that a FigureOutliner marks, over the
/// background and under everything else.
class FigureOutlines : public Component {
public:
    Color highlightColor = {0, 1, 1, 1};
    Color selectedColor = {1, 0.7f, 0, 1};

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    std::shared_ptr<RenderPass> maskPass;
    std::shared_ptr<RenderPass> blitPass;
};
