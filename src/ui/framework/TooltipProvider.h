#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class TooltipSource;
struct TooltipCardInfo;

/// Tells the TooltipView what tips say. This one only knows the type "Test"; the game has its own.
class TooltipProvider : public Component {
public:
    virtual std::vector<TooltipCardInfo> GetCards(const TooltipSource& source) const;
    virtual std::vector<std::string> GetTooltips(const TooltipSource& source) const;

protected:
    void OnFirstFrame() override { InitTooltip(); }
    /// Offers itself to the view of the scene, if there is one.
    virtual void InitTooltip();
};
