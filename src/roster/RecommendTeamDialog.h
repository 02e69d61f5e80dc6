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
    /// The names of the classes that the player has chosen.
    std::vector<std::string> tags;
};

/// Offers free teams to a new player, and shows the selected one in detail. After taking one, the player
/// returns to the home screen.
class RecommendTeamDialog : public ViewOf<RecommendTeamData> {
public:
    // Called by the layout
    void OnClickDetail(); ///< shows the members of the selected team one by one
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
    /// Returns to the home screen if the player has a team now. Otherwise loads new offers.
    void OnAnswered(const ActionPtr& action);

    Ref<BaseTeamDetailView> teamDetailView;
    std::vector<Ref<RecommendTeamView>> teamViews;
    Ref<ScrollView> scroll;
    Ref<SceneObject> content; ///< hidden until the teams are loaded

    RecommendTeamData viewData;
    ServerChange change;
};
