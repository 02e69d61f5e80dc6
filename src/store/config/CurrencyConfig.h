#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// What currencies are converted into, and at which rate.
struct CurrencyConfig {
    struct Rate {
        std::string source;
        std::string dest;
        double rate = 0;

        // In whole stored units, as exact as the rate is written.
        /// What comes of so much. A rest of a unit is lost.
        std::int64_t Convert(std::int64_t amount) const;
        /// The least that has to be given for so much.
        std::int64_t FindSource(std::int64_t wanted) const;
    };

    std::vector<Rate> convertRates = {{"zlt_in", "zlt_ex", 1},
                                      {"mvkx_in", "mvkx_ex", 1},
                                      {"zlt_ex", "zlt_in", 0.9},
                                      {"mvkx_ex", "mvkx_in", 0.95}};

    /// None when the one can't be converted into the other.
    const Rate* FindRate(std::string_view source, std::string_view dest) const;
};
