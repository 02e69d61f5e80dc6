/*
 * Lists the player's teams, lets the player search, create, delete and mark them, and shows the
 * selected one in an editor. The field current ties the list, the buttons and the editor together:
 * it holds a team's ID, "new" or nothing. FillData rebuilds the list from the IDs in the local
 * profile and the teams in the store, and moves the selection if its team has gone. SyncProfile
 * brings the profile's IDs into line with the store, so it has to run before FillData when the
 * store's teams have changed.
 */
#include "roster/MyTeamsView.h"

#include "app/HomeEvents.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/constants/GameConstants.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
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
#include "roster/ChooseYourClass.h"
#include "roster/MyTeamEntry.h"
#include "roster/TeamDetailView.h"
#include "store/GameServerAPI.h"
#include "store/actions/TeamActions.h"
#include "store/config/AccountMode.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"
#include "ui/people/UpgradeReason.h"

#include <algorithm>

REFLECT(MyTeamsView, BaseUIView) {
    FIELDS(totalText, panelEmpty, panelDetail, panelButtons, teamDetail, toggleFavorite, buttonDelete,
           buttonSelect, inputSearch, list);
    METHODS(FillData, OnNewClick, OnFavoriteClick, OnSelectDefaultClick, OnDeleteClick, OnEditClick,
            OnPracticeClick, OnRefresh);
}

static constexpr const char* newTeamId = "new";

void MyTeamsView::OnFirstFrame() {
    Follow<TeamsData>(this, &MyTeamsView::OnTeamsChanged);
    Follow<PlayerStatData>(this, [this] { buttonDelete->SetActive(AccountMode::IsWeb3Mode()); });
    SignalHub::Bind<PlayerChangedSignal>(this, [this] {
        // Closing the view would save these changes, but they belong to the previous player.
        teamDetail->DiscardTeam();
        current.clear();
    });
}

/// Returns the teams whose names contain the keyword, favourites first.
static std::vector<std::string> FindTeams(const std::string& keyword) {
    // The keyword must be in lower case already, since only the team's name is converted here. An
    // empty keyword is found in every name, so it returns all teams that the store knows. IDs
    // without a team in the store are left out.
    const auto profile = LocalPlayerProfile::Instance();
    std::vector<std::string> ids = profile->GetCommonData().myTeams;
    std::erase_if(ids, [&](const std::string& id) {
        const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(id);
        return !team || Letters::Lower(team->name).find(keyword) == std::string::npos;
    });
    const auto isFavorite = [&](const std::string& id) { return profile->IsFavoriteTeam(id); };
    // Keeps the profile's order within both groups: if B and D are favourites, A, B, C, D becomes
    // B, D, A, C.
    std::ranges::stable_partition(ids, isFavorite); // moves favorites to the top
    return ids;
}

void MyTeamsView::OnBeforeShow(const std::string& teamId) {
    // Without an ID, the team selected last time stays selected.
    if (!teamId.empty()) current = teamId;
    // Must come before FillData, which reads the keyword from this field and would otherwise
    // filter by the previous search.
    inputSearch->SetTextSilently("");
    FillData();
    ShowCurrent();
    // Asks the server only if there is nothing to show and the teams haven't been fetched yet.
    if (FindTeams("").empty() && !AppFlags::FetchedMyTeams) OnRefresh();
}

void MyTeamsView::OnFreezingChanged() {
    if (IsFreezing()) return;
    // When the view was frozen, the editor saved or dropped the player's changes, so show the current teams.
    FillData();
    ShowCurrent();
}

/// Updates the list of teams in the local profile. The server may have other teams after a lost response, or
/// if the player has used another device.
static void SyncProfile() {
    const auto teams = GameServerAPI::Store()->GetTeams();
    // With an empty store, the next step would erase every ID from the profile, for example before
    // the teams are loaded.
    if (teams->entries.IsEmpty()) return;
    LocalPlayerProfile::Ids ids = LocalPlayerProfile::Instance()->GetCommonData().myTeams;
    // Known IDs keep their order and new ones go to the end: with C, A, B in the profile and A, C,
    // D in the store, the result is C, A, D.
    std::erase_if(ids, [&](const std::string& id) { return !teams->GetTeamState(id); });
    for (const auto& [id, team] : teams->entries) {
        if (std::ranges::count(ids, id) == 0) ids.push_back(id);
    }
    LocalPlayerProfile::Instance()->SyncTeams(ids);
}

void MyTeamsView::OnTeamsChanged() {
    // Comes first because FillData takes the team IDs from the profile and would miss a team that
    // only the store has.
    SyncProfile();
    teamDetail->ResolvePendingSave();
    FillData();
    // Don't replace a team while the player is editing it.
    if (!teamDetail->IsEditing()) ShowCurrent();
}

void MyTeamsView::FillData() {
    const std::string anyName;
    // The panels and the selection depend on all teams, not on the search results, so a search
    // that hides the selected team doesn't deselect it.
    const std::vector<std::string> all = FindTeams(anyName);
    panelDetail->SetActive(!all.empty() || current == newTeamId);

    const std::string keyword = Letters::Lower(std::string(Letters::Trim(inputSearch->GetText())));
    const std::vector<std::string> ids = FindTeams(keyword);
    static constexpr LocText::Text total{"locid.team.total", "Teams <color=accent-dark>({N})</color>"};
    // Counts the teams that match the search, not all of them.
    totalText->SetText(total({static_cast<int>(ids.size())}));
    list->Show<MyTeamEntry>(ids, [this](MyTeamEntry& entry, const std::string& id) {
        entry.SetInfo(id);
        entry.SetSelected(id == current);
        entry.onClick.Set(this, [this](MyTeamEntry* clicked) { SelectEntry(clicked->GetTeamId()); });
    });
    // Show has set the mode. It isn't Empty while the teams are being loaded, or if that has failed.
    const bool hasNoTeams = all.empty() && list->GetMode() == LoadingScrollerMode::Empty;
    panelEmpty->SetActive(hasNoTeams && current != newTeamId);
    // The player has teams but none matches the search, so the list says that instead of showing
    // the panel for players without teams.
    if (ids.empty() && !all.empty())
        list->SetMode(LoadingScrollerMode::Empty, LocText::Get("locid.vexo.search.nothing"));
    // The selected team has gone, or nothing was selected yet: takes the first team, which is a
    // favourite if there is one, or clears the selection if no team is left. A new team isn't in
    // the list, so "new" is exempt. This comes after the list is filled, because SelectEntry marks
    // the existing rows.
    if (current != newTeamId && std::ranges::count(all, current) == 0)
        SelectEntry(all.empty() ? "" : all.front());
}

void MyTeamsView::SelectEntry(const std::string& teamId) {
    current = teamId;
    // Updates the marks on the existing rows, so the list needn't be rebuilt for a new selection.
    for (MyTeamEntry* entry : list->GetRows<MyTeamEntry>()) entry->SetSelected(entry->GetTeamId() == current);
    ShowCurrent();
}

void MyTeamsView::ShowCurrent() {
    ShowButtons();
    // For "new" or an empty ID, the store has no team and the editor is left alone. BeginNewTeam
    // therefore opens the editor itself.
    if (GameServerAPI::Store()->GetTeams()->GetTeamState(current))
        teamDetail->Show({.teamId = current, .onSaved = {this, &MyTeamsView::OnSaved}});
}

void MyTeamsView::ShowButtons() {
    const auto profile = LocalPlayerProfile::Instance();
    const bool isKnown = GameServerAPI::Store()->GetTeams()->GetTeamState(current) != nullptr;
    // An unsaved team has no entry in the store, so the buttons stay hidden until it is saved.
    panelButtons->SetActive(isKnown);
    buttonSelect->SetActive(isKnown && current != profile->GetCommonData().activeTeam);
    // Set silently, because this shows the profile's state and isn't a tap by the player.
    toggleFavorite->SetValueSilently(profile->IsFavoriteTeam(current));
}

void MyTeamsView::OnSaved(const TeamData& saved) {
    // For a new team, this replaces "new" with the ID it was saved under. It must come first, as
    // FillData and ShowButtons both look up current.
    current = saved.id;
    FillData();
    ShowButtons();
}

void MyTeamsView::OnNewClick() {
    // The checks run in order: a player who still has to choose a class is sent there first, a
    // second tap while a new team is open does nothing, and only then do the account mode and the
    // limit count.
    if (ChooseYourClass::IsNeeded()) {
        UIManager::Instance()->Show(ViewNames::ChooseYourClass);
        return;
    }
    if (current == newTeamId) return;
    if (GameServerAPI::Store()->GetPlayerStat()->isWeb2Mode) return RefuseNewTeam();
    // With MaxTeams - 1 teams, one more is allowed; with MaxTeams, the popup appears. The size is
    // taken as signed to compare it with the limit.
    if (std::ssize(LocalPlayerProfile::Instance()->GetCommonData().myTeams) < GameConstants::MaxTeams)
        return BeginNewTeam();
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:team-new-limit"));
    static constexpr LocText::Text limit{"locid.team.limit",
                                         "You can have {N} teams. Delete one to make room."};
    UIManager::Instance()->ShowMessagePopup(LocText::Notice(), limit({GameConstants::MaxTeams}));
}

void MyTeamsView::RefuseNewTeam() {
    constexpr std::size_t teamSize = 3;
    // Players with enough Vexos for a team are offered the account upgrade. The others get only a
    // message that points to the settings.
    const bool hasEnoughVexos = GameServerAPI::Store()->GetMyVexos()->items.size() >= teamSize;
    if (!hasEnoughVexos) {
        const std::string message = LocText::CreateTeamCondition() + "\n" + LocText::GoToSettings();
        UIManager::Instance()->ShowMessagePopup(LocText::Error(), message);
        return;
    }
    const UpgradeReason reason{LocText::CreateTeamCondition() + "\n" + LocText::UpgradeNow()};
    UIManager::Instance()->Show(ViewNames::UpgradeAccount, {.initData = reason});
}

void MyTeamsView::BeginNewTeam() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:team-new"));
    // No row has the ID "new", so this unmarks all rows and hides the buttons. The panels are then
    // switched by hand, because FillData doesn't run here.
    SelectEntry(newTeamId);
    panelEmpty->SetActive(false);
    panelDetail->SetActive(true);
    teamDetail->Show({.onSaved = {this, &MyTeamsView::OnSaved}});
}

void MyTeamsView::OnFavoriteClick(bool isFavorite) {
    if (current.empty()) return;
    LocalPlayerProfile::Instance()->MarkFavoriteTeam(current, isFavorite);
    HomeEvents::Emit(HomeEventId::OnToggleFavoriteTeam, current);
    // Favourites are listed first, so the order may have changed. The toggle is then set from the
    // profile, so that both agree.
    FillData();
    toggleFavorite->SetValueSilently(LocalPlayerProfile::Instance()->IsFavoriteTeam(current));
}

void MyTeamsView::OnSelectDefaultClick() {
    if (current.empty()) return;
    const auto profile = LocalPlayerProfile::Instance();
    profile->SetVerifiedTeam("");
    profile->SetDefaultTeam(current);
    // The selected team is now the default one, for which ShowButtons would hide this button too.
    buttonSelect->SetActive(false);
}

void MyTeamsView::OnDeleteClick() {
    if (current.empty()) return;
    static constexpr LocText::Text title{"locid.team.delete", "Delete team"};
    static constexpr LocText::Text question{"locid.team.delete.msg", "Delete {N} for good?"};
    const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(current);
    // Copies the ID, so the answer applies to the team named in the question even if the selection
    // changes meanwhile.
    const auto onAnswer = [this, id = current](bool isSure) {
        if (isSure) DeleteTeam(id);
    };
    // A team that isn't in the store is named by its ID, such as "#12".
    UIManager::Instance()->ShowConfirmPopup(title(), question({team ? team->name : "#" + current}),
                                            {this, onAnswer}, {.confirmText = title()});
}

void MyTeamsView::DeleteTeam(const std::string& id) {
    const auto onDeleted = [this, id] {
        // Lets OnBeforeShow ask the server again if no team is left the next time the view opens.
        AppFlags::FetchedMyTeams = false;
        LocalPlayerProfile::Instance()->DeleteMyTeam(id);
        // If the deleted team was the selected one, FillData moves the selection to the first of
        // the remaining teams.
        FillData();
    };
    const auto reread = [] { return StoreActions::GetPlayerTeams(GameConstants::MaxTeams); };
    change.Send({StoreActions::DeleteTeam(id)}, {this, onDeleted},
                {.reread = reread, .onFailed = {this, &MyTeamsView::OnRefresh}});
}

void MyTeamsView::OnEditClick() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-team-edit"));
    teamDetail->OnClickEditName();
}

void MyTeamsView::OnPracticeClick() {
    Log::Info("Practising with a team isn't possible yet");
}

void MyTeamsView::OnRefresh() {
    panelEmpty->SetActive(false);
    const auto onRead = [this] {
        SyncProfile();
        FillData();
    };
    list->Read({StoreActions::GetPlayerTeams(GameConstants::MaxTeams)}, {this, onRead});
}

bool MyTeamsView::OnBack() {
    // If EndEditCards returns true, the back press is used up and the view stays open. Otherwise
    // the base class handles it.
    return teamDetail->EndEditCards() || BaseUIView::OnBack();
}
