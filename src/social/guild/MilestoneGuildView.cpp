/*
 * Fills a milestone's row with its threshold, its number of guilds and two reward amounts.
 */
#include "social/guild/MilestoneGuildView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/social/GuildSeason.h"

REFLECT(MilestoneGuildView, DynamicScrollerCellView) {
    FIELDS(tmpRange, tmpTotalGuild, tmpMaxReward, tmpActualReward);
}

void MilestoneGuildView::Show(const GuildSeasonMilestone& milestone) {
    // Only the threshold is shortened, with ">" in front; the other numbers are written out.
    tmpRange->SetText(">" + CommonExtensions::FormatShortNumber(milestone.guildPointsFrom));
    tmpTotalGuild->SetText(std::to_string(milestone.counter));
    tmpMaxReward->SetText(std::to_string(milestone.GetMaxDisplayAmount()));
    tmpActualReward->SetText(std::to_string(milestone.GetDisplayAmount()));
}
