#pragma once

#include "engine/core/Task.h"
#include "models/social/AllGuildData.h"
#include "models/social/GuildSeason.h"
#include "ui/framework/ViewOf.h"

class BaseGuildView;
class EntryList;
class Label;

/// What guilds get in the season for their points. Opened with the player's guild as the leaderboard has it,
/// it tells what that guild has reached.
class GuildMilestoneView : public ViewOf<AllGuildData::Guild> {
public:
    /// Reads the season.
    void OnRefresh() override { LoadSeason(true); }

protected:
    void OnBeforeShow(const AllGuildData::Guild& mine) override;

private:
    friend Reflection;

    Task<> LoadSeason(bool isForced = false);
    void Setup(const GuildSeason& season);

    Ref<Label> myGuildReward;
    Ref<BaseGuildView> myGuildView;
    Ref<EntryList> list;

    AllGuildData::Guild myGuild;
};
