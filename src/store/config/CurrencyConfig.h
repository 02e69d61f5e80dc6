#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Which currencies can be converted, and the exchange rates
struct CurrencyConfig {
    struct Rate {
        std::string source;
        std::string dest;
        double rate = 0;

        // Amounts are integers in stored units. Rates are rounded to six decimal places.
        /// Converts an amount, rounding down.
        std::int64_t Convert(std::int64_t amount) const;
        /// Returns the smallest amount that converts to at least `wanted`.
        std::int64_t FindSourceAmount(std::int64_t wanted) const;
    };

    std::vector<Rate> convertRates = {{"zlt_in", "zlt_ex", 1},
                                      {"mvkx_in", "mvkx_ex", 1},
                                      {"zlt_ex", "zlt_in", 0.9},
                                      {"mvkx_ex", "mvkx_in", 0.95}};

    /// Null if this conversion isn't possible.
    const Rate* FindRate(std::string_view source, std::string_view dest) const;
};
