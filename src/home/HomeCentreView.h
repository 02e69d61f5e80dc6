#pragma once

#include "ui/framework/BaseUIView.h"

#include <memory>
#include <set>
#include <string>
#include <vector>

class BannedComponent;
class BaseGearView;
class GuildVexoBadge;
class HomeVexoGxpBar;
class TeamArtifactView;
class TeamData;
class Vexo2dSkeletonGraphic;

/// The heart of the home: the team that fights stands in the meadow, and the buttons lead everywhere else.
class HomeCentreView : public BaseUIView {
public:
    /// For the layout's button of a player without a team.
    void OnChooseTeamClicked();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnShown() override;
    void OnFreezingChanged() override;
    bool OnBack() override;
    /// It is everybody's.
    void OnPlayerChanged() override {}

private:
    friend Reflection;

    void OnFillData();
    void ShowMainTeam(const TeamData* team);
    void ShowVexo(std::size_t place, const std::string& vexoId);
    void FetchNewGxps(const std::vector<std::string>& vexoIds);

    Ref<TeamArtifactView> teamArtifactView;
    Ref<BannedComponent> bannedComponent;
    // One for each place in a team
    std::vector<Ref<Vexo2dSkeletonGraphic>> figures;
    std::vector<Ref<HomeVexoGxpBar>> vexoGxpBars;
    std::vector<Ref<GuildVexoBadge>> guildVexos;
    std::vector<Ref<BaseGearView>> vexoGears;
    /// Invites a player without a team to choose one.
    Ref<SceneObject> noTeam;

    /// Before the teams have come, nobody knows whether there is none. What the player changes about them
    /// has them read anew at the next return, but leaves them known.
    bool areTeamsKnown = false;
    /// Whose experience was asked for.
    std::set<std::string> requestedVexoGxps;
};
