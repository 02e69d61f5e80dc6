#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A tower for tests, which comes from the content instead of a server. Its team fights in the sandbox.
struct MockTower {
    struct Fighter {
        int vexoId = 0;
        int position = 0;
        std::string genes;
        std::vector<std::string> skills; ///< its cards
    };

    int index = 0;
    std::vector<Fighter> fighters;

    /// Parses the content's text "config-mock-towers". Empty if it can't be read.
    static std::vector<MockTower> ReadList(std::string_view table);
};
