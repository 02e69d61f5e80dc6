#pragma once

#include "models/PagedResponse.h"

#include <string>
#include <vector>

/// A creature that the player may field.
struct VexoRecord {
    int id = 0;
    /// Its experience.
    int gxp = 0;
    /// When it is none of the player's own wallets, the creature is lent to the player.
    std::string ownerAddress;
    std::string genes512;
};

/// The player's creatures, those that others lent among them.
class MyVexosData : public PagedResponse {
public:
    std::string_view GetName() const override { return "MyVexosData"; }

    std::vector<VexoRecord> items;

    /// None when the player hasn't got it.
    const VexoRecord* FindById(int id) const;
    /// Appends the creatures that only the other value has.
    void MergeOld(const MyVexosData& other);
};
