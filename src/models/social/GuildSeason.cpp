/*
 * Maps guild seasons and their rewards to data and converts stored amounts to those shown.
 * Milestones use whole VKX, while rank rewards leave the conversion to CurrencyAmount.
 */
#include "models/social/GuildSeason.h"

#include "engine/core/Reflect.h"
#include "models/economy/CurrencyAmount.h"

REFLECT(GuildSeasonMilestone::Reward) {
    FIELDS(id, amount, maxAmount);
}
REFLECT(GuildSeasonMilestone) {
    FIELDS(guildPointsFrom, counter, reward);
}
REFLECT(GuildSeasonReward) {
    FIELDS(rank, currency, amount);
}
REFLECT(GuildSeason) {
    FIELDS(season, bonus, startTime, endTime, updatedAt);
}

// The integer division drops the remainder: 2,999 is shown as 2, and 999 as 0.
static int InVkx(const std::string& id, int amount) {
    return CurrencyAmount::IsVkx(id) ? amount / 1000 : 0;
}

int GuildSeasonMilestone::GetDisplayAmount() const {
    return InVkx(reward.id, reward.amount);
}
int GuildSeasonMilestone::GetMaxDisplayAmount() const {
    return InVkx(reward.id, reward.maxAmount);
}

double GuildSeasonReward::GetDisplayAmount() const {
    // The cast is needed because braces don't allow an int variable to narrow to double
    // implicitly.
    return CurrencyAmount{currency, double(amount)}.ToDisplay().amount;
}
