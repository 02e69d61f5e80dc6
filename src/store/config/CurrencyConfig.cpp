/*
 * Converts amounts in whole numbers: the rate is first rounded to millionths, so that the
 * multiplication and division are exact apart from the intended rounding. FindRate chooses the
 * rate for a pair of currencies.
 */
#include "store/config/CurrencyConfig.h"

#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"

#include <algorithm>

REFLECT(CurrencyConfig::Rate) {
    FIELDS(source, dest, rate);
}
REFLECT(CurrencyConfig) {
    FIELDS(convertRates);
}

static constexpr std::int64_t million = 1'000'000;

std::int64_t CurrencyConfig::Rate::Convert(std::int64_t amount) const {
    const std::int64_t rateInMillionths = NumberText::Round(rate * million);
    // At a rate of 0.9, 15 becomes 15 * 900000 / 1000000 = 13.
    return amount * rateInMillionths / million;
}

std::int64_t CurrencyConfig::Rate::FindSourceAmount(std::int64_t wanted) const {
    const std::int64_t rateInMillionths = NumberText::Round(rate * million);
    // To get 13 at 0.9, (13000000 + 899999) / 900000 gives 15, as 14 would yield only 12.
    return (wanted * million + rateInMillionths - 1) / rateInMillionths; // rounded up
}

const CurrencyConfig::Rate* CurrencyConfig::FindRate(std::string_view source, std::string_view dest) const {
    const auto found = std::ranges::find_if(convertRates, [&](const Rate& one) {
        // A smaller rate could be rounded to 0 millionths, by which FindSourceAmount would divide.
        const bool isUsable = one.rate * million >= 1;
        return one.source == source && one.dest == dest && isUsable;
    });
    return found == convertRates.end() ? nullptr : &*found;
}
