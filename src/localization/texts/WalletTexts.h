#pragma once

#include "localization/LocText.h"

/// About tokens that leave the game, and chests that open sooner.
namespace LocText::Wallet {
inline constexpr Text LoginRequired{"zembo_id.login_required",
                                    "Please log in with your Zembo account first."};
inline constexpr Text MissingSignature{"withdraw_token.missing_signature",
                                       "This withdrawal isn't signed yet. Please try again in a moment."};
inline constexpr Text WaitForDays{"withdraw_token.wait_for_days",
                                  "Please wait at least 3 days before you claim this."};
inline constexpr Text QuickBuy{"chest_boost.quick_buy", "Boost now: <color=info-dark>{d}</color> {n}"};
inline constexpr Text BoostEndsIn{"chest_boosting.ends_in", "Boost ends in: <color=accent-dark>{n}</color>"};
} // namespace LocText::Wallet
