#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <vector>

struct TierDefinition {
    std::string tier;
    int requiredScore = 0;
};

/// The tiers of the season, and the scores at which players reach them.
class TiersConfigData : public ResponseData {
public:
    std::string_view GetName() const override { return "TiersData"; }

    std::vector<TierDefinition> items;
    Date updatedAt;

    bool HasItems() const { return !items.empty(); }
    bool IsOutdated() const;
};
