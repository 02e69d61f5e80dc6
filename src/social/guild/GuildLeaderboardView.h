#pragma once

#include "engine/core/Task.h"
#include "models/social/AllGuildData.h"
#include "store/PageReader.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class EntryList;
class Label;
class RankGuildView;

/// The season's ranking of guilds: the best on a podium, the others in a list, and the player's guild below.
class GuildLeaderboardView : public BaseUIView {
public:
    GuildLeaderboardView();

    // Called by the layout
    void OnMilestoneButtonClicked();
    void OnRefresh() override;

protected:
    void OnCreated() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    void LoadGuilds(bool isForced = false);
    void OnPageLoaded(const ActionPtr& action);
    void Setup(const std::vector<GuildData>& guilds);
    Task<> UpdateSeason(bool isForced);

    Ref<Label> tmpSeasonName;
    Ref<Label> tmpTimer;
    Ref<EntryList> list;
    Ref<RankGuildView> myGuildView;
    std::vector<Ref<RankGuildView>> topGuildViews; ///< from the first place down

    PageReader pages;
    AllGuildData::Guild myGuild; ///< with its rank and points; null if it isn't in the list
};
