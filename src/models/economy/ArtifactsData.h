#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/CurrencyAmount.h"

#include <optional>
#include <string>
#include <vector>

/// An artifact that the player owns. In a battle it turns a creature into its class for some rounds.
struct ArtifactItem {
    std::string id; ///< The class, such as "plant".
    int level = 1;
    int amount = 0;
    int todayUsed = 0;
    int todayUseCap = 10;
    /// What has to be owned for the next level, and what had to be for this one.
    int upgradeAmount = 0;
    int lastUpgradeAmount = 0;
    /// None at the highest level.
    std::optional<CurrencyAmount> upgradeFee;
    bool rechargeable = true;
    CurrencyAmount rechargeFee{"zlt", 100};

    bool CanUpgrade() const { return upgradeFee && amount >= upgradeAmount; }

    // In the player's language.
    std::string GetDisplayName() const;
    std::string GetEffectText() const;
    std::string GetDescription() const;
    std::string GetTooltipText() const;
    /// "plant_lv2"
    std::string GetSpriteName() const;
};

class ArtifactsData : public ResponseData {
public:
    std::string_view GetName() const override { return "ArtifactsData"; }

    std::vector<ArtifactItem> items;
    Date updatedAt;

    /// None for one that the player doesn't own.
    const ArtifactItem* Get(std::string_view id) const;
    bool IsOutdated() const;
};
