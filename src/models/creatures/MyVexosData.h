#pragma once

#include "models/PagedResponse.h"

#include <string>
#include <vector>

/// A creature with which the player can fight.
struct VexoRecord {
    int id = 0;
    /// Its experience.
    int gxp = 0;
    /// The wallet of the owner. If it isn't one of the player's wallets, the creature is lent to the player.
    std::string ownerAddress;
    std::string genes512;
};

/// The player's creatures, including those that others have lent to the player.
class MyVexosData : public PagedResponse {
public:
    std::string_view GetName() const override { return "MyVexosData"; }

    std::vector<VexoRecord> items;

    /// Null if the player doesn't have it.
    const VexoRecord* FindById(int id) const;
    /// Appends the creatures that only `other` has.
    void MergeOld(const MyVexosData& other);
};
