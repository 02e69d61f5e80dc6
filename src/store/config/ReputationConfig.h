#pragma once

#include <string>
#include <vector>

/// What a player's reputation is called and good for.
struct ReputationConfig {
    struct Span {
        int start = 0;
        int length = 0;
    };
    struct Range {
        std::string name; ///< With markup.
        Span range;
        std::string desc;
    };

    bool showAtHome = false;
    bool showRange = false;
    bool showScore = false;
    std::vector<Range> ranges;

    ReputationConfig();
};
