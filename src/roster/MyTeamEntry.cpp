/*
 * Shows one team in a list row: its name, its members and tags for default, favourite and
 * selected. Both ways to set a team end in Refresh, which compares the entry's teamId with the
 * profile to set the tags. Changes to the store's teams come in through OnTeamsChanged, and a new
 * default team through Refresh.
 */
#include "roster/MyTeamEntry.h"

#include "app/HomeEvents.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "models/LocalPlayerProfile.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/FullVexoAvatar.h"
#include "ui/framework/Follow.h"

REFLECT(MyTeamEntry, Component) {
    FIELDS(nameText, members, showCurrentTeam);
    OPTIONAL(defaultTag, favoriteTag, selectedTag);
    METHODS(OnClick);
}

void MyTeamEntry::OnCreated() {
    HomeEvents::AddListener(HomeEventId::OnSetDefaultMyTeamEntry, this, &MyTeamEntry::Refresh);
    Follow<TeamsData>(this, &MyTeamEntry::OnTeamsChanged);
}

void MyTeamEntry::OnTeamsChanged() {
    if (showCurrentTeam) teamId = LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
    // The store's pointer is compared with the one on show, so the row is filled again only when
    // the store holds a different object for this ID.
    const auto known = GameServerAPI::Store()->GetTeams()->GetTeamState(teamId);
    // Keep showing a team that has been deleted, until the list removes this entry.
    if (known && known != teamData) SetInfo(known);
}

void MyTeamEntry::SetInfo(const std::string& id) {
    teamId = id;
    SetInfo(GameServerAPI::Store()->GetTeams()->GetTeamState(id));
}

void MyTeamEntry::SetInfo(std::shared_ptr<const TeamData> team) {
    teamData = std::move(team);
    // A null team leaves teamId as it is, so OnTeamsChanged can fill the row once the store has
    // that team.
    if (teamData) teamId = teamData->id;
    constexpr int level = 1;
    for (std::size_t i = 0; i < members.size(); ++i) {
        // Hides the slots without a fighter: with three slots and two fighters, i = 2 fails the
        // size check.
        const bool isTaken = teamData && i < teamData->fighters.size() && !teamData->fighters[i].IsGone();
        members[i]->GetObject()->SetActive(isTaken);
        if (isTaken) members[i]->ForceInfo(teamData->fighters[i].fighterId, level);
    }
    nameText->SetText(teamData ? teamData->name : "");
    Refresh();
}

void MyTeamEntry::Refresh() {
    const auto profile = LocalPlayerProfile::Instance();
    const std::string& active = profile->GetCommonData().activeTeam;
    // SetInfo calls Refresh again, but by then teamId equals the active ID, so the second call
    // goes on to the tags.
    if (showCurrentTeam && teamId != active) return SetInfo(active);
    if (defaultTag) defaultTag->SetActive(teamId == active);
    if (favoriteTag) favoriteTag->SetActive(profile->IsFavoriteTeam(teamId));
}

bool MyTeamEntry::IsSelected() const {
    return selectedTag && selectedTag->IsActive();
}
void MyTeamEntry::SetSelected(bool value) {
    if (selectedTag) selectedTag->SetActive(value);
}
