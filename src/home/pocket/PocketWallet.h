#pragma once

#include "app/analytics/AnalyticsEvents.h"
#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "engine/data/WideInt.h"

#include <optional>
#include <string>
#include <string_view>

/// The player's wallet on a page that a server's program builds: what is in it, and a way to send something.
/// The player is asked in our own words, whatever the page says.
namespace PocketWallet {

/// None when it can't be asked now.
std::string GetIdentity();
/// -1 for each balance that isn't known.
Task<AnalyticsEvents::WalletBalances> ReadBalances();

/// Whether it is one of "vkx", "weth", "zlt", "usdc" and "vnt", which can be sent.
bool IsSupported(std::string_view token);
/// Calls with the wallet's question id.
void Withdraw(const std::string& token, const std::string& amount, const std::string& receiver,
              Callback<const std::string&> onSent);

/// What the player has typed, in whole units of a token. None unless it's above 0 and has no more decimals
/// than the token. Of one that can't be divided, the whole part counts.
std::optional<WideInt> ToUnits(std::string_view typed, int decimals);

} // namespace PocketWallet
