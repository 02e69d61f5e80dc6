#pragma once

#include <string>
#include <vector>

/// A hint for players while a battle loads.
struct TipData {
    std::string id;
    std::string asset2d; ///< its picture
    std::string tip;
};

struct TipDatas {
    std::vector<TipData> tips;
};
