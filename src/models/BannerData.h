#pragma once

#include <string>

/// A banner that players can choose for their profile.
struct BannerData {
    std::string id;
    std::string spriteName;
    std::string kind; ///< "default" or "premium"
    int subKind = 0;  ///< the season of a premium banner
};
