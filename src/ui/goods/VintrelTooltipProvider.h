#pragma once

#include "ui/framework/TooltipProvider.h"

/// Provides the game's tooltips, depending on the type of their source, such as a game mode, a currency or a
/// reward. If a source has no type, its data is the tooltip or its localization key.
class VintrelTooltipProvider : public TooltipProvider {
public:
    std::vector<TooltipCardInfo> GetCards(const TooltipSource& source) const override;
    std::vector<std::string> GetTooltips(const TooltipSource& source) const override;

    /// The name and description of the player's own reputation; empty if there's no text for it.
    static std::vector<std::string> Reputation();
};
