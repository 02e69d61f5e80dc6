#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// How large numbers are abbreviated for players: 12,345,678 becomes "12M".
struct NumberAbbreviationTable {
    struct Row {
        /// Despite its name, the smallest number to which the row applies. The first matching row is used.
        std::int64_t max = 0;
        std::int64_t devide = 1;
        std::string alias;
    };

    std::vector<Row> formats = {{10'000'000, 1'000'000, "M"}};
};
