#pragma once

#include "engine/core/Task.h"
#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <vector>

class EntryList;
class LeaderboardEntryView;
class TimeLeft;

/// How players do in the season: the best on a podium, the first hundred in a list, and the player himself
/// below it.
class LeaderboardView : public BaseUIView {
public:
    /// Reads it anew.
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
    std::vector<Ref<LeaderboardEntryView>> tops; ///< The first place first.

    bool isReading = false;
};
