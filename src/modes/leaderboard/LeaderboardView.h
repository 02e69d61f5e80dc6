#pragma once

#include "engine/core/Task.h"
#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class EntryList;
class LeaderboardEntryView;
class TimeLeft;

/// The season's leaderboard: a podium, a list of the first hundred players, and the player's own rank.
class LeaderboardView : public BaseUIView {
public:
    void OnRefresh() override { Fetch(); }

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    void Fetch();
    void OnFetched(const ActionPtr& action);
    void FillData();
    Task<> ShowSeason();

    Ref<TimeLeft> timer;
    Ref<EntryList> list;
    Ref<LeaderboardEntryView> myRank;
    std::vector<Ref<LeaderboardEntryView>> tops; ///< the podium, starting with the first place

    bool isReading = false;
};
