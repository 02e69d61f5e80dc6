#pragma once

#include <string>
#include <string_view>
#include <utility>

/// A balance, price or reward in one currency.
///
/// The game keeps two balances of a token that can leave it: "_ex" was paid in, and "_in" can be withdrawn to
/// the player's own wallet; the plain id is both together. VKX is counted in thousandths, under any id that
/// contains "vkx".
struct CurrencyAmount {
    std::string id;
    double amount = 0;

    bool operator==(const CurrencyAmount&) const = default;

    /// To the nearest whole number, halves to the even one.
    int AmountInt() const;
    /// The id and amount that players see: 2500 "mvkx_in" are 2.5 "vkx".
    CurrencyAmount ToDisplay() const;
    /// The other way round: what a typed amount is in the currency's own count.
    CurrencyAmount ToStoredAmount() const;
    /// As players see it, with every digit of it: "1,500" ZLT, "1.50" or "0.005" VKX.
    std::string ToText() const;

    /// Whether it lives on a chain.
    static bool IsWeb3(std::string_view id);
    static bool IsVkx(std::string_view id) { return id.find("vkx") != id.npos; }
    static std::string ToInGameId(std::string_view id);
    static std::string ToExternalId(std::string_view id);
    /// Without either ending.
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
/// What players win in the game.
inline constexpr const char* all[] = {mvkx_in, zlt_in, gem, gold, dust};
} // namespace CurrencyId
