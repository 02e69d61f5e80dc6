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

static constexpr std::int64_t millionths = 1'000'000;

std::int64_t CurrencyConfig::Rate::Convert(std::int64_t amount) const {
    return amount * NumberText::Round(rate * millionths) / millionths;
}

std::int64_t CurrencyConfig::Rate::FindSource(std::int64_t wanted) const {
    const std::int64_t share = NumberText::Round(rate * millionths);
    return (wanted * millionths + share - 1) / share;
}

const CurrencyConfig::Rate* CurrencyConfig::FindRate(std::string_view source, std::string_view dest) const {
    const auto found = std::ranges::find_if(convertRates, [&](const Rate& one) {
        return one.source == source && one.dest == dest && one.rate * millionths >= 1;
    });
    return found == convertRates.end() ? nullptr : &*found;
}
