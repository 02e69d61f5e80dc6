#pragma once

#include "engine/data/Json.h"

#include <optional>
#include <string>

/// Builds the payloads of analytics events for AnalyticManager. The names of events and properties are fixed,
/// since the statistics refer to them.
///
///     AnalyticManager::AddTrackEvent(AnalyticsEvents::BattleEnd(battleId, 1));
namespace AnalyticsEvents {

/// The player's ids and wallet addresses, and the device's hardware.
Json IdentifyProperties(const std::string& userId, const std::string& zemboId,
                        const std::string& identityAddress, const std::string& secondaryAddress);

/// The player opened a screen, such as "pop:home-shop".
Json Screen(const std::string& name);

// Battles
/// `mode` is "pvp", "tower" and so on. `status` is a step and its outcome: "queue:ok", "join:error".
Json MatchMaking(const std::string& mode, const std::string& status);
/// The fighters are the player's own; leave them empty if the player only watches.
Json BattleStart(const std::string& battleType, const std::string& battleId,
                 const std::optional<std::string>& fighter0, const std::optional<std::string>& fighter1,
                 const std::optional<std::string>& fighter2);
/// `winner` is 1 for this player, 0 for the opponent and 2 for neither.
Json BattleEnd(const std::string& battleId, int winner);
/// `resultHp` and `resultLastStand` are the target's values after the card. Leave out unchanged ones.
Json PlayCard(const std::string& battleId, int cardUniqueId, const std::string& attackerId,
              const std::string& targetId, int round, int turn, const std::string& cardId, bool isCrit,
              std::optional<int> resultHp, std::optional<int> resultLastStand);
Json DealCard(const std::string& battleId, int cardUniqueId, const std::string& vexoId, int round,
              const std::string& cardSprite);
Json DropCard(const std::string& battleId, int cardUniqueId, const std::string& vexoId, int round,
              const std::string& cardSprite);

// The client itself
/// A request failed after `requestTime` seconds. The query of `url` may contain secrets and isn't reported.
Json ApiError(const std::string& url, const std::string& method, float requestTime, int statusCode);
Json LocalCaptcha(const std::string& mode, const std::string& status);
Json LocalBan(const std::string& reason);

// The shop and the wallet
Json GemShopClickView(const std::string& bundleId, int quantity, float priceUsd, int gemBalance,
                      const std::string& walletAddress);
Json GemShopClickBuy(const std::string& state, const std::string& bundleId, int quantity, float priceUsd,
                     int gemBalance, const std::string& walletAddress);
Json MpcTx(const std::string& state, const std::string& contractAddress, const std::string& transaction);
Json MpcFailTx(const std::string& state, const std::string& contractAddress, int errorCode,
               const std::string& errorMessage);

// The market panel
struct WalletBalances {
    float vnt = 0;
    float zlt = 0;
    float vkx = 0;
    float weth = 0;
    float usdc = 0;
};
Json DuviOpen(const std::string& sortingRule, bool isWalletKnown, const std::string& walletAddress,
              const WalletBalances& balances);
Json DuviClickFind(int row, int fighterNumber, const std::string& combo);
Json DuviClickBuy(const std::string& state, const std::string& vexoId, int row, const std::string& combo,
                  const std::string& price, const std::string& priceUsd);
Json DuviClickReplay(int row, const std::string& combo, int replayNumber, const std::string& battleId);
Json DuviWithdrawToken(const std::string& state, const std::string& tokenName, float amount,
                       const std::string& receiverAddress);

} // namespace AnalyticsEvents
