/*
 * Shows the artifact of a team and lets the player choose another from the inventory. The view
 * works on its own copy, teamData, which Setup fills and OnArtifactSelected changes. Changes to
 * the teams, the artifacts or the default team lead to Refresh, which shows the default team again
 * if autoCurrentTeam is set and otherwise redraws the copy.
 */
#include "roster/TeamArtifactView.h"

#include "app/HomeEvents.h"
#include "app/constants/GameConstants.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreateSaveAction.h"
#include "store/actions/TeamActions.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/ArtifactView.h"
#include "ui/goods/InventoryViewData.h"

REFLECT(TeamArtifactView, Component) {
    FIELDS(autoCurrentTeam, autoSave, root, emphasize, view, onChanged);
    METHODS(OnClick);
}

void TeamArtifactView::OnCreated() {
    HomeEvents::AddListener(HomeEventId::OnSetDefaultMyTeamEntry, this, &TeamArtifactView::Refresh);
    GameServerAPI::RegisterStateChangeEvent<TeamsData>(this, &TeamArtifactView::Refresh);
    GameServerAPI::RegisterStateChangeEvent<ArtifactsData>(this, &TeamArtifactView::Refresh);
    Refresh();
}

void TeamArtifactView::Refresh() {
    if (autoCurrentTeam) {
        ShowDefaultTeam();
    } else {
        // The copy stays the same, but the player's artifacts may have changed.
        Setup(&teamData);
    }
}

void TeamArtifactView::ShowDefaultTeam() {
    // The temporary pointer lives until Setup returns, and Setup copies the team, so nothing
    // refers to it afterwards.
    Setup(DefaultTeam::Get().get());
}

void TeamArtifactView::Setup(const TeamData* team) {
    const auto owned = GameServerAPI::Store()->GetArtifacts();
    // Hides the whole view without a team, or if the player owns no artifacts to choose from.
    GetObject()->SetActive(team && !owned->items.empty());
    if (!team) return;
    if (team != &teamData) teamData = *team; // OnArtifactSelected passes `teamData` itself
    const ArtifactItem* item = owned->Get(teamData.artifact);
    // Shows either the artifact or, if the team has none that the player owns, the highlight for
    // an empty slot.
    root->SetActive(item);
    emphasize->SetActive(!item);
    if (item) view->Setup(*item);
}

void TeamArtifactView::OnClick() {
    const InventoryViewData data{.tab = "Artifact",
                                 .onSelectArtifact = {this, &TeamArtifactView::OnArtifactSelected}};
    UIManager::Instance()->Show(ViewNames::Inventory, {.initData = data});
}

void TeamArtifactView::OnArtifactSelected(const ArtifactItem* item) {
    UIManager::Instance()->Hide(ViewNames::Inventory);
    const std::string id = item ? item->id : "";
    // Choosing the same artifact again, or none when there was none, neither notifies listeners
    // nor saves.
    if (id == teamData.artifact) return;
    teamData.artifact = id;
    // The new artifact appears at once, before the server has answered.
    Setup(&teamData);
    onChanged(this);
    // Without autoSave, the change stays in the copy and onChanged is the only notice of it.
    if (autoSave) Save();
}

void TeamArtifactView::Save() {
    const auto onSaved = [] { ToastHelper::Show(LocText::Success()); };
    const auto reread = [] { return StoreActions::GetPlayerTeams(GameConstants::MaxTeams); };
    change.Send({StoreActions::CreateSaveAction(teamData)}, {this, onSaved},
                {.reread = reread,
                 .button = GetComponent<Button>(),
                 // The server still has the old artifact, so show that again.
                 .onFailed = {this, &TeamArtifactView::ShowDefaultTeam}});
}
