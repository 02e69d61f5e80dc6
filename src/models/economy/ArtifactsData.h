#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <optional>
#include <string>
#include <vector>

/// An artifact that the player owns. In a battle, it gives a creature the artifact's class for some rounds.
struct ArtifactItem {
    std::string id; ///< the class, such as "plant"
    int level = 1;
    int amount = 0;
    int todayUsed = 0;
    int todayUseCap = 10;
    /// How many artifacts the next level requires, and how many the current one did.
    int upgradeAmount = 0;
    int lastUpgradeAmount = 0;
    /// Empty at the highest level.
    std::optional<CurrencyAmount> upgradeFee;
    bool rechargeable = true;
    CurrencyAmount rechargeFee{"zlt", 100};

    bool CanUpgrade() const { return upgradeFee && amount >= upgradeAmount; }

    // In the player's language.
    std::string GetDisplayName() const;
    std::string GetEffectText() const;
    std::string GetDescription() const;
    std::string GetTooltipText() const;
    /// The name of its sprite, such as "plant_lv2".
    std::string GetSpriteName() const;
};

class ArtifactsData : public ResponseData {
public:
    std::string_view GetName() const override { return "ArtifactsData"; }

    std::vector<ArtifactItem> items;
    Date updatedAt;

    /// Null if the player doesn't own the artifact.
    const ArtifactItem* Get(std::string_view id) const;
    bool IsOutdated() const;
};
