/*
 * Lists the season's milestones and sums the rewards that the given guild has reached.
 * OnBeforeShow keeps the guild before it starts LoadSeason, because Setup reads it once the season
 * arrives. A refresh loads the season again for the same guild.
 */
#include "social/guild/GuildMilestoneView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "social/guild/GuildService.h"
#include "social/guild/MilestoneGuildView.h"
#include "ui/loading/EntryList.h"
#include "ui/people/BaseGuildView.h"

REFLECT(GuildMilestoneView, BaseUIView) {
    FIELDS(myGuildReward, myGuildView, list);
    METHODS(OnRefresh);
}

void GuildMilestoneView::OnBeforeShow(const AllGuildData::Guild& mine) {
    myGuild = mine;
    CommonExtensions::SetActive(myGuildView, myGuild != nullptr);
    if (myGuild) myGuildView->Setup(*myGuild);
    LoadSeason();
}

Task<> GuildMilestoneView::LoadSeason(bool isForced) {
    list->SetMode(LoadingScrollerMode::Loading);
    const auto loading = GuildService::GetSeason(isForced);
    const GuildSeason season = co_await loading;
    Setup(season);
}

void GuildMilestoneView::Setup(const GuildSeason& season) {
    list->Show<MilestoneGuildView>(season.bonus);
    // GetSeason returns season 0 as long as none has loaded.
    if (season.season == 0) list->SetMode(LoadingScrollerMode::Failed);
    int total = 0;
    for (const GuildSeasonMilestone& one : season.bonus) {
        // Reached milestones add up: with 1000 from 10 points and 2500 from 50, a guild with 60
        // gets 3500, shown as 3 since the division drops the rest.
        if (myGuild && one.guildPointsFrom <= myGuild->gp) total += one.reward.amount;
    }
    myGuildReward->SetText(std::to_string(total / 1000)); // VKX is counted in thousandths
}
