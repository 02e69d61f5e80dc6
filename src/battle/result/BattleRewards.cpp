/*
 * Turns the server's battle message into the player's items and change of score, and answers
 * questions about them. Read does all the parsing; the other methods just look through items by
 * their sources, so they also work on an empty list.
 */
#include "battle/result/BattleRewards.h"

#include "app/util/JsonUtil.h"
#include "engine/data/JsonRecord.h"
#include "models/economy/ChestRewardIds.h"

#include <algorithm>
#include <iterator>

// Tries key first, then oldKey; -1 means that the entry has neither.
static int ReadScore(const Json& entry, const char* key, const char* oldKey) {
    return JsonUtil::GetInt(entry, key, JsonUtil::GetInt(entry, oldKey, -1));
}

BattleRewards BattleRewards::Read(const Json& message, int team) {
    const Json& all = message["reward_item"];
    const Json& teams = all["eloAndItem"];
    // Without a list of both teams, the message only has this player's reward.
    const Json& own = teams.Count() == 2 ? teams[static_cast<std::size_t>(team)] : all;
    BattleRewards rewards;
    if (own["items"].IsList()) JsonRecord::Fill(rewards.items, own["items"]);
    // A missing earlier score counts as 0, so a first score of 1200 reads as a rise from 0 to
    // 1200.
    const Rating rating{.before = std::max(ReadScore(own, "old_score", "old_elo"), 0),
                        .now = ReadScore(own, "new_score", "new_elo")};
    const bool hasScore = rating.now != -1;
    if (hasScore && rating.now != rating.before) rewards.rating = rating;
    return rewards;
}

bool BattleRewards::HasChest() const {
    return std::ranges::any_of(items,
                               [](const auto& item) { return item.HasSource(ChestRewardIds::zlt_chest); });
}

// True for an empty list as well, so it only tells something about a chest if HasChest is true.
bool BattleRewards::IsJackpot() const {
    return std::ranges::none_of(
        items, [](const auto& item) { return item.HasSource(ChestRewardIds::zlt_chest_normal); });
}

int BattleRewards::GetChestAmount() const {
    int amount = 0;
    for (const BattleRewardItem& item : items) {
        if (item.HasSource(ChestRewardIds::zlt_chest)) amount += item.amount;
    }
    return amount;
}

std::vector<BattleRewardItem> BattleRewards::GetExtra() const {
    std::vector<BattleRewardItem> extra;
    std::ranges::copy_if(items, std::back_inserter(extra),
                         [](const BattleRewardItem& item) { return item.source == "extra"; });
    return extra;
}
