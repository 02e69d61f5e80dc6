#pragma once

#include "ui/framework/TooltipProvider.h"

/// What the game's tips say, by the type of their source: game modes, currencies and rewards. A source
/// without a type gives a text or its key.
class VintrelTooltipProvider : public TooltipProvider {
public:
    std::vector<TooltipCardInfo> GetCards(const TooltipSource& source) const override;
    std::vector<std::string> GetTooltips(const TooltipSource& source) const override;

    /// What the player's own reputation is called and good for; none before it is known.
    static std::vector<std::string> Reputation();
};
