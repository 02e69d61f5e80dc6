#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A tower that no server keeps. Its team fights in the sandbox.
struct MockTower {
    struct Fighter {
        int vexoId = 0;
        int position = 0;
        std::string genes;
        std::vector<std::string> skills; ///< Its cards.
    };

    int index = 0;
    std::vector<Fighter> fighters;

    /// Of the text "config-mock-towers". Empty for anything else.
    static std::vector<MockTower> ReadList(std::string_view table);
};
