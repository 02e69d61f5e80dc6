#pragma once

#include "engine/data/Json.h"
#include "engine/data/WideInt.h"

#include <string>
#include <string_view>
#include <vector>

enum class ChainToken { WETH, VKX, ZLT, USDC };

/// The blockchain contracts that the wallet and the markets use, and conversions of token amounts. Contracts
/// count amounts in units: a token with 18 decimals has 10^18 units.
namespace ChainContracts {

// Contract addresses: "0x" and 40 digits, from services.json.
std::string Market();
std::string OrderExchange(); ///< used by the market; sellers sign their orders for it
std::string ZemboStore();
std::string VintrelPortal();
std::string VintrelReward();
std::string GetTokenAddress(ChainToken token);
std::string GetVexoAddress();

/// The blockchain's id, which is part of everything that players sign.
std::string GetChainId();

/// Parses the result of a contract call: "0x" and up to 64 hex digits in two's complement.
WideInt ParseHexBigInteger(std::string_view text);

/// Formats an amount for players: "0.0004", never with an exponent. It is rounded to 15 significant digits to
/// hide rounding errors, since 1.1 * 3 is 3.3000000000000003.
std::string FormatAmount(double amount);
/// Converts an amount to units. Returns 0 if the amount has as many decimals as the token, or more.
WideInt ToTokenUnits(double amount, int decimals);
/// Converts units to an amount. Returns -1 if `units` is empty, and at least a millionth for tokens with more
/// than 6 decimals.
double ParseAmount(std::string_view units, int decimals);
/// The same, but returns -1 for 0 units.
double ParseAmount(const WideInt& units, int decimals = 18);

} // namespace ChainContracts

/// A wallet's balance of each token.
struct RpcItemsResult {
    struct Item {
        std::string ownerAddress;
        std::string contractAddress;
        std::string name;
        std::string symbol;
        std::string standard;
        int decimals = 0;
        std::string balance;
    };
    std::vector<Item> items;

    static RpcItemsResult Parse(const Json& answer);
    /// Returns the balance of the token with this symbol, or 0. If there are several, the one with this
    /// contract is used, or else the last.
    double GetBalance(std::string_view symbol, std::string_view contractAddress) const;
};
