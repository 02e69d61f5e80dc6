#pragma once

#include "engine/data/Json.h"
#include "engine/data/WideInt.h"

#include <string>
#include <string_view>
#include <vector>

enum class ChainToken { WETH, VKX, ZLT, USDC };

/// The contracts on the chain that the wallet and the markets deal with, and amounts as the chain counts
/// them: whole units, of which a token has 10 to the power of its decimals.
namespace ChainContracts {

// "0x" and 40 digits, from the services' table.
std::string Market();
std::string OrderExchange(); ///< Behind the market; orders are signed for it.
std::string ZemboStore();
std::string VintrelPortal();
std::string VintrelReward();
std::string GetTokenAddress(ChainToken token);
std::string GetVexoAddress();

/// The number of the chain itself, which stands in what players sign.
std::string GetChainId();

/// The answer of a call: up to 64 digits after "0x", in two's complement.
WideInt ParseHexBigInteger(std::string_view text);

/// As players read it: "0.0004", in at most 15 digits, never with an exponent. Behind them, a number that was
/// computed has what nobody meant: 1.1 * 3 is 3.3000000000000003.
std::string Spell(double amount);
/// 0 for an amount with as many decimals as the token has, or more.
WideInt ToTokenUnits(double amount, int decimals);
/// -1 without digits; at least a millionth for large tokens.
double ParseAmount(std::string_view units, int decimals);
/// -1 for none.
double ParseAmount(const WideInt& units, int decimals = 18);

} // namespace ChainContracts

/// What a wallet holds of each token.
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
    /// Of the token of that contract, or else of the last with that symbol; 0 without one.
    double GetBalance(std::string_view symbol, std::string_view contractAddress) const;
};
