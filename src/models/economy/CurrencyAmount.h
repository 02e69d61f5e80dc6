#pragma once

#include <string>
#include <string_view>
#include <utility>

/// A balance, price or reward in one currency.
///
/// Players have two balances of a token that can be withdrawn: "_ex" was paid in, and "_in" can be withdrawn
/// to the player's wallet. The id without a suffix stands for the sum of both. VKX is counted in thousandths,
/// under any id that contains "vkx".
struct CurrencyAmount {
    std::string id;
    double amount = 0;

    bool operator==(const CurrencyAmount&) const = default;

    /// Rounded to the nearest integer; halves are rounded to the even one.
    int AmountInt() const;
    /// The id and amount that players see: 2500 "mvkx_in" are 2.5 "vkx".
    CurrencyAmount ToDisplay() const;
    /// The reverse of ToDisplay, for an amount that the player has typed. Keeps the id.
    CurrencyAmount ToStoredAmount() const;
    /// Formats the exact amount for players, such as "1,500" for ZLT, and "1.50" or "0.005" for VKX.
    std::string ToText() const;

    /// Whether the currency is a blockchain token.
    static bool IsWeb3(std::string_view id);
    static bool IsVkx(std::string_view id) { return id.find("vkx") != id.npos; }
    static std::string ToInGameId(std::string_view id);
    static std::string ToExternalId(std::string_view id);
    /// The id without "_in" or "_ex".
    static std::string BaseId(std::string_view id);
};

namespace CurrencyId {
inline constexpr const char* mvkx = "mvkx";
inline constexpr const char* mvkx_in = "mvkx_in";
inline constexpr const char* mvkx_ex = "mvkx_ex";
inline constexpr const char* vkx = "vkx";
inline constexpr const char* zlt = "zlt";
inline constexpr const char* zlt_in = "zlt_in";
inline constexpr const char* zlt_ex = "zlt_ex";
inline constexpr const char* vnt = "vnt";
inline constexpr const char* weth = "weth";
inline constexpr const char* usdc = "usdc";
inline constexpr const char* gem = "gem";
inline constexpr const char* gold = "gold";
inline constexpr const char* dust = "dust";

inline constexpr const char* allWeb3[] = {mvkx, mvkx_in, mvkx_ex, vkx, zlt, zlt_in, zlt_ex, vnt, weth, usdc};
inline constexpr const char* allWeb2[] = {gem, gold, dust};
/// The currencies that players can win in the game.
inline constexpr const char* all[] = {mvkx_in, zlt_in, gem, gold, dust};
} // namespace CurrencyId
