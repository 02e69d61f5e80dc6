#pragma once

#include "engine/data/Date.h"
#include "models/PagedResponse.h"
#include "models/creatures/VexoData.h"

#include <optional>
#include <string>
#include <vector>

/// A creature that another player lent to the player.
struct DelegatedVexo {
    int id = 0;
    int level = 0;
    int exp = 0;
    std::string genes;
    /// Empty until its genes have been loaded.
    std::optional<VexoData> vexo;
};

/// The creatures that others lent to the player.
class ItemListState : public PagedResponse {
public:
    std::string_view GetName() const override { return "DelegatedVexosData"; }

    std::vector<DelegatedVexo> items;
    Date updatedAt;

    bool IsOutdated() const;
    /// Null if the creature isn't lent to the player.
    const DelegatedVexo* Get(int id) const;
    /// Appends the creatures that only `old` has.
    void MergeOld(const ItemListState& old);
};
