#pragma once

#include "app/analytics/AnalyticsEvents.h"
#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "engine/data/WideInt.h"

#include <optional>
#include <string>
#include <string_view>

/// Reads the player's wallet and sends tokens from it, for the page of ScriptPocket. Whatever that page says,
/// the client asks the player for confirmation in its own words.
namespace PocketWallet {

/// Returns the wallet's address, or an empty string if the player has no wallet that can be used now.
std::string GetIdentity();
/// If there is no wallet or it can't be read, all balances are -1.
Task<AnalyticsEvents::WalletBalances> ReadBalances();

/// Whether the token can be sent. That's the case for "vkx", "weth", "zlt", "usdc" and "vnt".
bool IsSupported(std::string_view token);
/// Sends tokens once the player has confirmed it. `onSent` gets the id of the request to the wallet.
void Withdraw(const std::string& token, const std::string& amount, const std::string& receiver,
              Callback<const std::string&> onSent);

/// Converts an amount that the player has typed to the token's smallest unit. Returns nothing if it isn't a
/// number above 0, or has more decimals than the token. If the token has no decimals, a fraction is ignored.
std::optional<WideInt> ToUnits(std::string_view typed, int decimals);

} // namespace PocketWallet
