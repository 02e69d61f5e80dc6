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

/// The home's main screen: the active team on a meadow, and buttons that lead to all other screens.
class HomeCentreView : public BaseUIView {
public:
    /// Called by the button that only players without a team see.
    void OnChooseTeamClicked();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnShown() override;
    void OnFreezingChanged() override;
    bool OnBack() override;
    /// Does nothing: the view stays open, since the next player needs it, too.
    void OnPlayerChanged() override {}

private:
    friend Reflection;

    void OnFillData();
    void ShowMainTeam(const TeamData* team);
    void ShowVexo(std::size_t place, const std::string& vexoId);
    void FetchNewGxps(const std::vector<std::string>& vexoIds);

    Ref<TeamArtifactView> teamArtifactView;
    Ref<BannedComponent> bannedComponent;
    // One for each member of the team
    std::vector<Ref<Vexo2dSkeletonGraphic>> figures;
    std::vector<Ref<HomeVexoGxpBar>> vexoGxpBars;
    std::vector<Ref<GuildVexoBadge>> guildVexos;
    std::vector<Ref<BaseGearView>> vexoGears;
    /// Invites a player without a team to choose one.
    Ref<SceneObject> noTeam;

    /// Whether the teams have ever been loaded. Until then, a player without a team isn't invited to choose
    /// one. AppFlags::FetchedMyTeams isn't enough, as it is reset when the player edits a team.
    bool areTeamsKnown = false;
    /// Ids of the creatures whose experience has been requested.
    std::set<std::string> requestedVexoGxps;
};
