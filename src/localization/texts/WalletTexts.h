/*
 * Holds what the client says before, during and after something is paid, sent or offered for sale.
 * The wording tells apart outcomes that are known, where nothing was paid or sent, from those
 * still open, where the player is told to look in the wallet first. Showing the wrong one could
 * lead to a second payment. Texts with several {N} are filled from left to right, so callers must
 * pass the tokens in the order of the sentence, and a translation has to keep that order.
 */
#pragma once

#include "localization/LocText.h"

/// Texts about the player's wallet, withdrawals, and boosted chests.
namespace LocText::Wallet {
inline constexpr Text LoginRequired{"zembo_id.login_required",
                                    "Please log in with your Zembo account first."};
inline constexpr Text MissingSignature{"withdraw_token.missing_signature",
                                       "This withdrawal isn't signed yet. Please try again in a moment."};
// The 3 days are fixed in the wording, so they must be kept equal to the rule that they describe.
inline constexpr Text WaitForDays{"withdraw_token.wait_for_days",
                                  "Please wait at least 3 days before you claim this."};
// Takes two different placeholders, {d} for the highlighted amount and {n} for what follows it.
inline constexpr Text QuickBuy{"chest_boost.quick_buy", "Boost now: <color=info-dark>{d}</color> {n}"};
inline constexpr Text BoostEndsIn{"chest_boosting.ends_in", "Boost ends in: <color=accent-dark>{n}</color>"};

// During and after a request to the wallet
inline constexpr Text OnItsWay{"locid.wallet.on_its_way", "On its way"};
inline constexpr Text Refused{"locid.wallet.refused", "Your wallet said no. Nothing was sent."};
// {N} isn't only for numbers: here it takes the reason as text.
inline constexpr Text RefusedBecause{"locid.wallet.refused_because", "Your wallet said no: {N}"};
inline constexpr Text Away{"locid.wallet.away",
                           "Your wallet can't be reached. Open the Zembo app and try again."};
// Leaves open whether the request went through, so it fits only while the outcome is unknown.
// NoAnswer, by contrast, promises that nothing was paid.
inline constexpr Text Silent{"locid.wallet.silent",
                             "Your wallet hasn't answered. Look there before you try again."};
inline constexpr Text StillAsked{"locid.wallet.still_asked",
                                 "Your wallet is waiting for an answer. Look there first."};
inline constexpr Text StillPaying{"locid.wallet.still_paying",
                                  "Your last payment is still on its way. Try again in a moment."};
inline constexpr Text NoAnswer{"locid.wallet.no_answer", "No answer. Nothing was paid. Please try again."};

// Before something is paid or sent
inline constexpr Text Allow{"locid.wallet.allow", "Allow"};
inline constexpr Text NoLimit{"locid.wallet.no_limit", "The amount has no limit."};
inline constexpr Text ThenBuyAgain{"locid.wallet.then_buy", "Once that's done, buy again."};
inline constexpr Text ThenSellAgain{"locid.wallet.then_sell", "Once that's done, sell again."};
inline constexpr Text PriceChanged{"locid.wallet.price_changed", "The price has changed. Nothing was paid."};
inline constexpr Text OfferChanged{"locid.wallet.offer_changed", "The offer has changed. Nothing was paid."};
inline constexpr Text FaultyOffer{"locid.wallet.faulty",
                                  "Something is wrong with this offer. Nothing was paid."};
// The key ends in "fresh" although the constant is called UnusedWallet. Texts are looked up by
// key, so the two names can't be swapped.
inline constexpr Text UnusedWallet{"locid.wallet.fresh",
                                   "That wallet has never sent anything. Use it once, then try again."};

// Vexos on the market
inline constexpr Text BuyVexo{"locid.wallet.buy_vexo",
                              "Buy Vexo #{N} for {N} WETH (${N})?\nYou have {N} WETH."};
inline constexpr Text BuyFor{"locid.wallet.buy_for", "Buy for {N} WETH"};
// The needed amount comes first, then what the player has.
inline constexpr Text TooExpensive{"locid.wallet.too_expensive", "That takes {N} WETH. You have {N}."};
inline constexpr Text NotForSale{"locid.wallet.not_for_sale", "This Vexo isn't for sale any more."};
inline constexpr Text Sell{"locid.wallet.sell", "Sell"};
// Tokens 12, 0.5 and 1500 give "Sell Vexo #12 for 0.5 WETH ($1500)?"
inline constexpr Text SellVexo{"locid.wallet.sell_vexo", "Sell Vexo #{N} for {N} WETH (${N})?"};
// The token is the amount after the fee: for a price of 1 WETH it is 0.9575. The rate itself is
// fixed in the wording and has to match the one used for that sum.
inline constexpr Text PriceNote{"locid.wallet.price.note",
                                "You get {N} WETH\nafter the market's fee of 4.25%."};
inline constexpr Text Offered{"locid.wallet.offered", "Vexo #{N} is for sale now."};
inline constexpr Text OfferFailed{"locid.wallet.offer_failed",
                                  "The market didn't take the offer. Please try again."};
inline constexpr Text Move{"locid.wallet.move", "Move"};
} // namespace LocText::Wallet
