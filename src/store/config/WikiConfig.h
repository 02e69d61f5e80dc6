#pragma once

#include <string>
#include <vector>

/// Pictures to leaf through, in tabs: the news, and guides to the game.
struct WikiConfig {
    struct FullImage {
        std::string imagePath;
        std::string deeplink; ///< Where a tap leads.
    };
    struct SubTab {
        std::string id;
        std::string name;
        std::vector<FullImage> fullImages;
    };
    struct MainTab {
        std::string id;
        std::string name;
        std::vector<SubTab> subTabs;
    };

    std::vector<MainTab> mainTabs;
};
