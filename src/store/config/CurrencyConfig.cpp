#include "store/config/CurrencyConfig.h"

#include "engine/core/Reflect.h"

#include <algorithm>

REFLECT(CurrencyConfig::Rate) {
    FIELDS(source, dest, rate);
}
REFLECT(CurrencyConfig) {
    FIELDS(convertRates);
}

const CurrencyConfig::Rate* CurrencyConfig::FindRate(std::string_view source) const {
    const auto found = std::ranges::find(convertRates, source, &Rate::source);
    return found == convertRates.end() ? nullptr : &*found;
}
