#pragma once

#include <string>
#include <vector>

/// Pictures in tabs, for the news and for guides to the game
struct WikiConfig {
    struct FullImage {
        std::string imagePath;
        std::string deeplink; ///< Opened by a tap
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
