#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <memory>

class RenderPass;

/// Lets the camera on its object draw lines around all figures that a FigureOutliner has marked. The lines
/// are in front of the background and behind everything else.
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
