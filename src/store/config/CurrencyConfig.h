#pragma once

#include <string>
#include <string_view>
#include <vector>

/// What currencies are converted into, and at which rate.
struct CurrencyConfig {
    struct Rate {
        std::string source;
        std::string dest;
        double rate = 0;
    };

    std::vector<Rate> convertRates = {{"zlt_in", "zlt_ex", 1},
                                      {"mvkx_in", "mvkx_ex", 1},
                                      {"zlt_ex", "zlt_in", 0.9},
                                      {"mvkx_ex", "mvkx_in", 0.95}};

    /// None for a currency that can't be converted.
    const Rate* FindRate(std::string_view source) const;
};
