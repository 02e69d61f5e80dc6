/*
 * Converts amounts between the stored unit and the one that players see, and rewrites currency ids
 * between their balance suffixes.
 */
#include "models/economy/CurrencyAmount.h"

#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"

#include <algorithm>

REFLECT(CurrencyAmount) {
    FIELDS(id, amount);
}

int CurrencyAmount::AmountInt() const {
    // Clamped before the cast, so that 3000000000 becomes 2147483647 instead of an unrelated
    // number.
    return static_cast<int>(std::clamp<std::int64_t>(NumberText::Round(amount), INT32_MIN, INT32_MAX));
}

CurrencyAmount CurrencyAmount::ToDisplay() const {
    // The new id still counts as VKX, so converting the result again would divide it a second
    // time.
    return IsVkx(id) ? CurrencyAmount{CurrencyId::vkx, amount / 1000} : *this;
}

CurrencyAmount CurrencyAmount::ToStoredAmount() const {
    return {id, IsVkx(id) ? amount * 1000 : amount};
}

std::string CurrencyAmount::ToText() const {
    const std::int64_t units = NumberText::Round(amount);
    const bool isWhole = !IsVkx(id) || units % 1000 == 0;
    // 1500 units become "1.50", 5 become "0.005", and 2000 become "2", as whole amounts get no
    // decimals.
    const int decimals = units % 10 == 0 ? 2 : 3;
    return NumberText::Group(ToDisplay().amount, isWhole ? 0 : decimals);
}

bool CurrencyAmount::IsWeb3(std::string_view id) {
    return std::ranges::find(CurrencyId::allWeb3, id) != std::end(CurrencyId::allWeb3);
}

static std::string EndWith(std::string_view id, std::string_view ending) {
    // Only the same ending is recognised: "zlt_ex" with "_in" gives "zlt_ex_in", so BaseId has to
    // come first when switching balances.
    return std::string(id) + std::string(id.ends_with(ending) ? "" : ending);
}

std::string CurrencyAmount::ToInGameId(std::string_view id) {
    return EndWith(id, "_in");
}
std::string CurrencyAmount::ToExternalId(std::string_view id) {
    return EndWith(id, "_ex");
}
std::string CurrencyAmount::BaseId(std::string_view id) {
    if (id.ends_with("_in") || id.ends_with("_ex")) id.remove_suffix(3);
    return std::string(id);
}
