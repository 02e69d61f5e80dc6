/*
 * Draws the default team and keeps it up to date. Showing the view, a change of its freezing and
 * new team data all lead to OnFillData, which passes the team, or null, to ShowMainTeam. This can
 * happen often for the same team, so a figure is rebuilt only when needed and a creature's
 * experience is requested once. The lists of figures, bars, gears and badges are parallel: one
 * index stands for one place in the team.
 */
#include "home/HomeCentreView.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/util/FormatUtil.h"
#include "config/AppFlags.h"
#include "config/PrefKeys.h"
#include "config/ViewNames.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/SkeletonGraphic.h"
#include "home/HomeScene.h"
#include "home/HomeSession.h"
#include "matchmaking/views/BannedComponent.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/creatures/CreatureStatusRegistry.h"
#include "models/creatures/GenesData.h"
#include "roster/ChooseYourClass.h"
#include "roster/TeamArtifactView.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreatureActions.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/creatures/GuildVexoBadge.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/creatures/LivelyFigure.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/BaseGearView.h"

REFLECT(HomeCentreView, BaseUIView) {
    FIELDS(teamArtifactView, bannedComponent, figures, vexoGxpBars, vexoGears, noTeam);
    // A layout may leave this list out, so ShowMainTeam checks its size before using it.
    OPTIONAL(guildVexos);
    METHODS(OnChooseTeamClicked);
}

void HomeCentreView::OnFirstFrame() {
    // Figures stop waiting for their genes after some seconds, so they are shown again when the genes arrive.
    DefaultTeam::Follow<GenesData, GearsData>(this, &HomeCentreView::OnFillData);
}

void HomeCentreView::OnShown() {
    Preferences::SetInt(PrefKeys::LastedPlayingStage, 0);
    OnFillData();
}

void HomeCentreView::OnFreezingChanged() {
    OnFillData();
}

void HomeCentreView::OnFrame() {
    bannedComponent->Refresh();
}

void HomeCentreView::OnFillData() {
    // Nothing is lost by returning, because OnFreezingChanged calls this again.
    if (IsFreezing()) return; // new figures should leap in while the player is watching
    const auto store = GameServerAPI::Store();
    const auto team = DefaultTeam::Get();
    // A team that is invalid or has another owner counts as no team. Case is ignored, so the owner
    // "ab12" matches the user "AB12".
    const bool isMine =
        team && Letters::EqualIgnoringCase(team->owner, store->GetLoginData()->userId) && team->IsValidTeam();
    ShowMainTeam(isMine ? team.get() : nullptr);
}

void HomeCentreView::ShowMainTeam(const TeamData* team) {
    teamArtifactView->Setup(team);
    areTeamsKnown |= AppFlags::FetchedMyTeams;
    noTeam->SetActive(!team && areTeamsKnown);
    const auto gears = team ? BaseGearView::AssignGearToTeam(*team) : std::map<std::size_t, GearRecord>();
    std::vector<std::string> members;
    // Visits unused places, too, so that they are cleared: with five figures and three fighters,
    // places 3 and 4 are hidden. The bars and gears are indexed without a check, so the layout
    // needs at least as many of them as figures.
    for (std::size_t i = 0; i < figures.size(); ++i) {
        const bool isTaken = team && i < team->fighters.size();
        figures[i]->GetObject()->SetActive(isTaken);
        vexoGxpBars[i]->GetObject()->SetActive(isTaken);
        const auto gear = gears.find(i);
        vexoGears[i]->GetObject()->SetActive(gear != gears.end());
        if (gear != gears.end()) vexoGears[i]->Setup(gear->second);
        if (i < guildVexos.size()) guildVexos[i]->Setup(isTaken ? team->fighters[i].fighterId : "");
        if (!isTaken) continue;
        members.push_back(team->fighters[i].fighterId);
        ShowVexo(i, members.back());
    }
    // Without a team, the creature statuses and the profile's active team data stay as they were.
    if (!team) return;
    FetchNewGxps(members);
    // This team's figures stay in memory, and for a while also those of the previous place.
    CreatureStatusRegistry::ReplaceStatus(CreatureStatus::Locked, CreatureStatus::SecondChance);
    CreatureStatusRegistry::SetStatuses(members, CreatureStatus::Locked);
    LocalPlayerProfile::Instance()->activeTeamData.AssignTeam(team->id, members);
}

void HomeCentreView::ShowVexo(std::size_t place, const std::string& vexoId) {
    vexoGxpBars[place]->Setup(vexoId);
    Vexo2dSkeletonGraphic& figure = *figures[place];
    // Must be read before SetData gives the figure its new id.
    const bool isNew = figure.GetVexoId() != vexoId;
    // The same creature is left alone only if its skeleton exists. If it is missing, for example
    // because the genes came late, SetData runs again, but without another leap.
    if (!isNew && figure.GetComponentInChildren<SkeletonGraphic>()) return;
    constexpr bool isPlaying = true;
    figure.SetData(vexoId, isPlaying);
    if (isNew) Inside<LivelyFigure>(figure).LeapIn();
}

void HomeCentreView::FetchNewGxps(const std::vector<std::string>& vexoIds) {
    std::vector<int> newIds;
    for (const std::string& id : vexoIds) {
        // An id is marked when it is requested, not when the answer arrives, so a refresh in
        // between doesn't ask twice. If 11 and 12 are known and the team is 11, 12 and 13, only 13
        // is sent.
        const bool isNew = requestedVexoGxps.insert(id).second;
        if (isNew) newIds.push_back(FormatUtil::ParseInt(id));
    }
    if (!newIds.empty()) GameServerAPI::Dispatch(StoreActions::GetVexoGxps(newIds));
}

void HomeCentreView::OnChooseTeamClicked() {
    if (HomeScene::OffersFreeTeam() || ChooseYourClass::IsNeeded()) {
        UIManager::Instance()->Show(ViewNames::ChooseYourClass);
    } else {
        AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-team"));
        UIManager::Instance()->Show(ViewNames::MyTeams);
    }
}

// This is the lowest view, so going back leads to the question about leaving instead of closing
// it.
bool HomeCentreView::OnBack() {
    HomeSession::AskToExit();
    return true;
}
