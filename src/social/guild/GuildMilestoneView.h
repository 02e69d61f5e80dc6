#pragma once

#include "engine/core/Task.h"
#include "models/social/AllGuildData.h"
#include "models/social/GuildSeason.h"
#include "ui/framework/ViewOf.h"

class BaseGuildView;
class EntryList;
class Label;

/// The season's rewards for guild points. Its data is the player's guild as listed by the leaderboard, or
/// null; if given, the view also shows what that guild has reached.
class GuildMilestoneView : public ViewOf<AllGuildData::Guild> {
public:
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
