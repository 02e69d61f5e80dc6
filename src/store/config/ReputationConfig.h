#pragma once

#include <string>
#include <vector>

/// Names and descriptions for ranges of a player's reputation
struct ReputationConfig {
    struct Span {
        int start = 0;
        int length = 0;
    };
    struct Range {
        std::string name; ///< Contains markup
        Span range;
        std::string desc;

        // Translated, unless the text comes from a server.
        std::string GetName() const;
        std::string GetDesc() const;
    };

    bool showAtHome = false;
    bool showRange = false;
    bool showScore = false;
    std::vector<Range> ranges;

    ReputationConfig();
    /// Null if no range contains this reputation.
    const Range* Find(int reputation) const;
};
