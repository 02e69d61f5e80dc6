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

        // In the player's language, unless a server has words of its own.
        std::string GetName() const;
        std::string GetDesc() const;
    };

    bool showAtHome = false;
    bool showRange = false;
    bool showScore = false;
    std::vector<Range> ranges;

    ReputationConfig();
    /// What so much reputation is called; none for a score that no range covers.
    const Range* Find(int reputation) const;
};
