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
    autoCurrentTeam ? ShowDefaultTeam() : Setup(&teamData);
}

void TeamArtifactView::ShowDefaultTeam() {
    Setup(DefaultTeam::Get().get());
}

void TeamArtifactView::Setup(const TeamData* team) {
    const auto owned = GameServerAPI::Store()->GetArtifacts();
    GetObject()->SetActive(team && !owned->items.empty());
    if (!team) return;
    if (team != &teamData) teamData = *team;
    const ArtifactItem* item = owned->Get(teamData.artifact);
    root->SetActive(item);
    emphasize->SetActive(!item);
    if (item) view->Setup(*item);
}

void TeamArtifactView::OnClick() {
    const InventoryViewData data{"Artifact", {this, &TeamArtifactView::OnArtifactSelected}};
    UIManager::Instance()->Show(ViewNames::Inventory, {.initData = data});
}

void TeamArtifactView::OnArtifactSelected(const ArtifactItem* item) {
    UIManager::Instance()->Hide(ViewNames::Inventory);
    const std::string chosen = item ? item->id : "";
    if (chosen == teamData.artifact) return;
    teamData.artifact = chosen;
    Setup(&teamData);
    onChanged(this);
    if (autoSave) Save();
}

void TeamArtifactView::Save() {
    change.Send({StoreActions::CreateSaveAction(teamData)},
                {this, [] { ToastHelper::Show(LocText::Success()); }},
                {.reread = [] { return StoreActions::GetPlayerTeams(GameConstants::MaxTeams); },
                 .button = GetComponent<Button>(),
                 // The team still has the old one.
                 .onFailed = {this, &TeamArtifactView::ShowDefaultTeam}});
}
