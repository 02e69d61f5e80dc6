#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class TooltipSource;
struct TooltipCardInfo;

/// Provides the contents of tooltips. This base class is an example with the single type "Test"; the game has
/// its own provider.
class TooltipProvider : public Component {
public:
    virtual std::vector<TooltipCardInfo> GetCards(const TooltipSource& source) const;
    virtual std::vector<std::string> GetTooltips(const TooltipSource& source) const;

protected:
    void OnFirstFrame() override { InitTooltip(); }
    /// Registers this provider with the scene's TooltipView, if there is one.
    virtual void InitTooltip();
};
