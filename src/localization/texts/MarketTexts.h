#pragma once

#include "localization/LocText.h"

/// Texts about Vexos that players sell to one another.
namespace LocText::Market {
inline constexpr Text ForSale{"locid.market.for_sale", "For sale"};
inline constexpr Text YourOffer{"locid.market.your_offer", "Your offer"};
inline constexpr Text Silent{"locid.market.silent", "No answer from the market"};
inline constexpr Text MaybeOffered{
    "locid.market.maybe_offered",
    "The market doesn't answer. Look in a moment whether Vexo #{N} is for sale."};
} // namespace LocText::Market
