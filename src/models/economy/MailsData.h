#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "models/ResponseData.h"
#include "models/economy/RewardItem.h"

#include <string>
#include <vector>

struct MailReward {
    std::string itemType;
    Json itemInfo = Json::Object(); ///< "id", "amount", and "gearLevel" for gears
};

/// A mail from the game to the player.
struct MailItem {
    std::string id;
    // With placeholders such as {{name}} for `args`
    std::string title;
    std::string content;
    bool isClaimed = false;
    bool isRead = false;
    OrderedMap<std::string, Json> args;
    std::vector<MailReward> rewardsV2;
    Date createdAt;

    /// Translates a text and replaces its placeholders. Tags are removed from the arguments, so that players'
    /// names can't change how the text looks.
    std::string InsertArguments(std::string text) const;
    std::string GetContent() const { return InsertArguments(content); }
    bool HasRewards() const { return !rewardsV2.empty(); }
    std::vector<RewardItem> GetRewards() const;
    bool HasBadge() const { return !isRead || (HasRewards() && !isClaimed); }
};

class MailsData : public ResponseData {
public:
    std::string_view GetName() const override { return "MailsData"; }

    std::vector<MailItem> items;
    Date updatedAt;

    bool HasBadge() const;
    bool IsOutdated() const;
};
