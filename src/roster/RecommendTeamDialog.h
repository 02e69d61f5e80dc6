#pragma once

#include "models/creatures/TeamData.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class BaseTeamDetailView;
class RecommendTeamView;
class ScrollView;

struct RecommendTeamData {
    /// The names of the classes that the player likes.
    std::vector<std::string> tags;
};

/// Teams that the game gives away, side by side, and the chosen one below them. The player who takes one goes
/// home with it.
class RecommendTeamDialog : public ViewOf<RecommendTeamData> {
public:
    // For the layout: what the player does with the team below.
    void OnClickDetail(); ///< Its members are looked at one by one.
    void OnClickSelect();

protected:
    void OnBeforeShow(const RecommendTeamData& data) override;

private:
    friend Reflection;

    void LoadFreeTeams();
    void OnFreeTeams(const ActionPtr& action);
    void ShowNoTeam(const std::string& message);
    void FillTeams(const std::vector<TeamData>& teams);
    void ShowTeamDetail(const TeamData& team);
    void TakeTeam(const std::string& id);
    /// The player goes home with the team, or chooses again.
    void OnAnswered(const ActionPtr& action);

    Ref<BaseTeamDetailView> teamDetailView;
    std::vector<Ref<RecommendTeamView>> teamViews;
    Ref<ScrollView> scroll;
    Ref<SceneObject> content; ///< Hidden until the teams are there.

    RecommendTeamData viewData;
    ServerChange change;
};
