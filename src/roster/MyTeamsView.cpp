#include "roster/MyTeamsView.h"

#include "app/HomeEvents.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/constants/GameConstants.h"
#include "config/AppFlags.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/PlayerStatData.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/TeamData.h"
#include "roster/MyTeamEntry.h"
#include "roster/TeamDetailView.h"
#include "store/GameServerAPI.h"
#include "store/actions/TeamActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"

#include <algorithm>

REFLECT(MyTeamsView, BaseUIView) {
    FIELDS(totalText, panelEmpty, panelDetail, panelButtons, teamDetail, toggleFavorite, buttonDelete, buttonSelect,
           inputSearch, list);
    METHODS(FillData, OnNewClick, OnFavoriteClick, OnSelectDefaultClick, OnDeleteClick, OnEditClick, OnPracticeClick);
}

static constexpr const char* newTeam = "new";

void MyTeamsView::OnFirstFrame() {
    Follow<TeamsData>(this, &MyTeamsView::OnTeamsChanged);
}

void MyTeamsView::OnBeforeShow(const std::string& teamId) {
    if (!teamId.empty()) current = teamId;
    inputSearch->SetTextSilently("");
    FillData();
    ShowCurrent();
}

void MyTeamsView::OnTeamsChanged() {
    FillData();
    // What the player is changing is his, whatever the server tells meanwhile.
    if (!teamDetail->IsChanged() && current != newTeam) ShowCurrent();
}

/// Favourites first.
static std::vector<std::string> FindTeams(const std::string& keyword) {
    const auto profile = LocalPlayerProfile::Instance();
    std::vector<std::string> ids = profile->GetCommonData().myTeams;
    std::ranges::stable_partition(ids, [&](const std::string& id) { return profile->IsFavoriteTeam(id); });
    if (keyword.empty()) return ids;
    std::erase_if(ids, [&](const std::string& id) {
        const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(id);
        return !team || Letters::Lower(team->name).find(keyword) == std::string::npos;
    });
    return ids;
}

void MyTeamsView::FillData() {
    buttonDelete->SetActive(!GameServerAPI::Store()->GetPlayerStat()->isWeb2Mode);
    const bool hasTeams = !LocalPlayerProfile::Instance()->GetCommonData().myTeams.empty();
    panelEmpty->SetActive(!hasTeams && current != newTeam);
    panelDetail->SetActive(hasTeams || current == newTeam);

    const std::string keyword = Letters::Lower(std::string(Letters::Trim(inputSearch->GetText())));
    const std::vector<std::string> ids = FindTeams(keyword);
    static constexpr LocText::Text total{"locid.team.total", "Teams <color=accent-dark>({N})</color>"};
    totalText->SetText(total({static_cast<int>(ids.size())}));
    const bool isKnown = std::ranges::count(ids, current) > 0;
    list->Show<MyTeamEntry>(ids, [this](MyTeamEntry& entry, const std::string& id) {
        entry.SetInfo(id);
        entry.SetSelected(id == current);
        entry.onClick.Set(this, [this](MyTeamEntry* clicked) { SelectEntry(clicked->GetTeamId()); });
    });
    if (current != newTeam && !isKnown) SelectEntry(ids.empty() ? "" : ids.front());
}

void MyTeamsView::SelectEntry(const std::string& teamId) {
    current = teamId;
    for (MyTeamEntry* entry : list->GetRows<MyTeamEntry>()) entry->SetSelected(entry->GetTeamId() == current);
    ShowCurrent();
}

void MyTeamsView::ShowCurrent() {
    if (current == newTeam) return;
    const auto profile = LocalPlayerProfile::Instance();
    const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(current);
    toggleFavorite->SetValueSilently(profile->IsFavoriteTeam(current));
    buttonSelect->SetActive(team && current != profile->GetCommonData().activeTeam);
    panelButtons->SetActive(team != nullptr);
    if (team) teamDetail->Show({.teamId = team->id});
}

void MyTeamsView::OnNewClick() {
    if (GameServerAPI::Store()->GetPlayerStat()->isWeb2Mode) return RefuseNewTeam();
    if (std::ssize(LocalPlayerProfile::Instance()->GetCommonData().myTeams) < GameConstants::MaxTeams)
        return BeginNewTeam();
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:team-new-limit"));
    static constexpr LocText::Text limit{"locid.team.limit", "You can have {N} teams. Delete one to make room."};
    UIManager::Instance()->ShowMessagePopup(LocText::Notice(), limit({GameConstants::MaxTeams}));
}

void MyTeamsView::RefuseNewTeam() {
    constexpr std::size_t teamSize = 3;
    const bool hasTeam = GameServerAPI::Store()->GetMyVexos()->items.size() >= teamSize;
    UIManager::Instance()->ShowMessagePopup(
        hasTeam ? "" : LocText::Error(), LocText::CreateTeamCondition() + "\n" + LocText::GoToSettings());
}

void MyTeamsView::BeginNewTeam() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:team-new"));
    SelectEntry(newTeam);
    panelEmpty->SetActive(false);
    panelDetail->SetActive(true);
    panelButtons->SetActive(false);
    buttonSelect->SetActive(false);
    teamDetail->Show({.onSaved = {this, [this](const TeamData& saved) { current = saved.id; }}});
}

void MyTeamsView::OnFavoriteClick(bool isFavorite) {
    if (current.empty()) return;
    LocalPlayerProfile::Instance()->MarkFavoriteTeam(current, isFavorite);
    HomeEvents::Emit(HomeEventId::OnToggleFavoriteTeam, current);
    FillData();
    toggleFavorite->SetValueSilently(LocalPlayerProfile::Instance()->IsFavoriteTeam(current));
}

void MyTeamsView::OnSelectDefaultClick() {
    if (current.empty()) return;
    const auto profile = LocalPlayerProfile::Instance();
    profile->SetVerifiedTeam("");
    profile->SetDefaultTeam(current);
    buttonSelect->SetActive(false);
}

void MyTeamsView::OnDeleteClick() {
    if (current.empty()) return;
    static constexpr LocText::Text title{"locid.team.delete", "Delete team"},
        question{"locid.team.delete.msg", "Delete {N} for good?"};
    const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(current);
    const auto remove = [this, id = current](bool isSure) {
        if (!isSure) return;
        change.Send({StoreActions::DeleteTeam(id)}, {this, [this, id] {
                                                         AppFlags::FetchedMyTeams = false;
                                                         LocalPlayerProfile::Instance()->DeleteMyTeam(id);
                                                         FillData();
                                                     }},
                    {.reread = [] { return StoreActions::GetPlayerTeams(GameConstants::MaxTeams); }});
    };
    UIManager::Instance()->ShowConfirmPopup(title(), question({team ? team->name : "#" + current}), {this, remove},
                                            {.confirmText = title()});
}

void MyTeamsView::OnEditClick() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-team-edit"));
    teamDetail->OnClickEditName();
}

void MyTeamsView::OnPracticeClick() {
    Log::Info("Practising with a team isn't possible yet");
}

void MyTeamsView::OnRefresh() {
    GameServerAPI::Dispatch(StoreActions::GetPlayerTeams(20));
}

bool MyTeamsView::OnBack() {
    return teamDetail->EndEditCards() || BaseUIView::OnBack();
}
