/*
 * Looks up contract addresses in the services' configuration, converts token amounts between whole
 * units and doubles, and reads wallet balances from an RPC answer. ToTokenUnits goes through the
 * text of FormatAmount, so both share its rounding, and then scales with whole numbers. GetBalance
 * relies on ParseAmount and thus passes on its special results, such as -1 for an empty balance.
 */
#include "app/chain/ChainContracts.h"

#include "config/Services.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"

#include <fmt/format.h>

#include <cmath>

REFLECT(RpcItemsResult::Item) {
    FIELDS(ownerAddress, contractAddress, name, symbol, standard, decimals, balance);
}

namespace ChainContracts {

std::string Market() {
    return Services::Get("chainMarket");
}
std::string OrderExchange() {
    return Services::Get("chainOrderExchange");
}
std::string ZemboStore() {
    return Services::Get("chainZemboStore");
}
std::string VintrelPortal() {
    return Services::Get("chainVintrelPortal");
}
std::string VintrelReward() {
    return Services::Get("chainVintrelReward");
}
std::string GetVexoAddress() {
    return Services::Get("chainVexo");
}

std::string GetChainId() {
    return Services::Get("chainId");
}

std::string GetTokenAddress(ChainToken token) {
    // Indexed by ChainToken, so the order must be that of the enum.
    constexpr const char* keys[] = {"chainWETH", "chainVKX", "chainZLT", "chainUSDC"};
    return Services::Get(keys[static_cast<std::size_t>(token)]);
}

WideInt ParseHexBigInteger(std::string_view text) {
    constexpr std::size_t digits = 64;
    if (text.starts_with("0x")) text.remove_prefix(2);
    // Keeps the last 64 digits, the lowest 256 bits. Text that can't be read becomes 0 below.
    if (text.size() > digits) text.remove_prefix(text.size() - digits);
    const WideInt number = WideInt::FromHex(text).value_or(WideInt());
    const bool isNegative = !(number >> 255).IsZero(); // the first bit of 256 is the sign
    // For example, 64 digits "f" are 2^256 - 1, which becomes -1.
    return isNegative ? number - (WideInt(1) << 256) : number;
}

static WideInt PowerOfTen(int exponent) {
    WideInt power = 1;
    for (int i = 0; i < exponent; ++i) power = power * WideInt(10);
    return power;
}

std::string FormatAmount(double amount) {
    // Zero must leave here, since its logarithm is minus infinity. Infinite and undefined amounts
    // are also shown as "0".
    if (amount == 0 || !std::isfinite(amount)) return "0";
    // 1234.5 has 4 whole digits, which leaves 11 decimals. For 0.0004 the result is -3, which
    // gives 18 decimals, so that leading zeros don't use up significant digits.
    const int wholeDigits = static_cast<int>(std::floor(std::log10(std::abs(amount)))) + 1;
    constexpr int significantDigits = 15; // more would show rounding errors
    const int decimals = std::max(significantDigits - wholeDigits, 0);
    std::string text = fmt::format("{:.{}f}", amount, decimals);
    // Only done if there is a point; otherwise "100" would shrink to "1". "5.000" first becomes
    // "5." and then "5".
    if (text.find('.') != text.npos) text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
    return text;
}

WideInt ToTokenUnits(double amount, int decimals) {
    const std::string text = FormatAmount(amount);
    const std::size_t point = text.find('.');
    if (point == text.npos) return WideInt::FromDecimal(text).value_or(WideInt()) * PowerOfTen(decimals);
    const int fractionDigits = static_cast<int>(text.size() - point) - 1;
    // An amount with exactly `decimals` digits would still fit, but also counts as 0.
    if (fractionDigits >= decimals) return 0;
    // Dropping the point avoids floating-point scaling: 1.5 with 18 decimals has one fraction
    // digit, so it becomes 15 * 10^17.
    const auto allDigits = WideInt::FromDecimal(text.substr(0, point) + text.substr(point + 1));
    return allDigits.value_or(WideInt()) * PowerOfTen(decimals - fractionDigits);
}

double ParseAmount(std::string_view units, int decimals) {
    if (units.empty()) return -1; // unknown
    const auto read = [](std::string_view text) { return NumberText::Parse<double>(text).value_or(0); };
    constexpr int decimalsOfMillionth = 6;
    // Few decimals need no shortening: "2500000" with 6 decimals is 2.5. Unreadable text counts as
    // 0, and negative `decimals` as none.
    if (decimals <= decimalsOfMillionth) return read(units) / std::pow(10, std::max(decimals, 0));
    // Amounts below a millionth have at most this many digits. Of larger ones, only the first are read: with
    // 18 decimals, 1.5 is "1500000000000000000", of which 12 digits are read and 7 dropped.
    const auto keptDigits = static_cast<std::size_t>(decimals - decimalsOfMillionth);
    constexpr double millionth = 1e-6;
    if (units.size() <= keptDigits) return millionth; // also for "0"
    const int droppedDigits = static_cast<int>(units.size() - keptDigits);
    // The divisor makes up for the dropped digits: in the example above, 150000000000 / 10^(18 -
    // 7) is 1.5.
    return read(units.substr(0, keptDigits)) / std::pow(10, decimals - droppedDigits);
}

double ParseAmount(const WideInt& units, int decimals) {
    // Zero is handled here because the other overload would turn "0" into a millionth at 18
    // decimals.
    return units.IsZero() ? -1 : ParseAmount(units.ToDecimal(), decimals);
}

} // namespace ChainContracts

RpcItemsResult RpcItemsResult::Parse(const Json& answer) {
    // If the list can't be read, the result has no items, and GetBalance then returns 0 for each
    // symbol.
    const auto items = JsonRecord::Read<std::vector<Item>>(answer["result"]["items"]);
    return {.items = items.value_or(std::vector<Item>())};
}

double RpcItemsResult::GetBalance(std::string_view symbol, std::string_view contractAddress) const {
    const Item* best = nullptr;
    for (const Item& item : items) {
        if (!Letters::EqualIgnoringCase(item.symbol, symbol)) continue;
        best = &item; // the last one with this symbol, unless a contract matches
        // Unlike the symbol, the contract address must match exactly, including upper and lower
        // case.
        if (item.contractAddress == contractAddress) break;
    }
    return best ? ChainContracts::ParseAmount(best->balance, best->decimals) : 0;
}
