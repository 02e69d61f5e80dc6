#pragma once

#include "engine/core/Task.h"
#include "models/social/AllGuildData.h"
#include "store/PageReader.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class EntryList;
class Label;
class RankGuildView;

/// How guilds do in the season: the best on a podium, the others in a list, and the player's own guild below
/// it.
class GuildLeaderboardView : public BaseUIView {
public:
    GuildLeaderboardView();

    // For the layout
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
    std::vector<Ref<RankGuildView>> topGuildViews; ///< The first place first.

    PageReader pages;
    AllGuildData::Guild myGuild; ///< As the list has it, if it does.
};
