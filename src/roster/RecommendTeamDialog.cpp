/*
 * Loads free teams for the chosen classes, lists them and lets the player take one. Opening the
 * dialog starts LoadFreeTeams, whose answer goes through OnFreeTeams either to FillTeams or to a
 * message that closes the dialog. The team on show in teamDetailView is the selection:
 * OnClickDetail and OnClickSelect both read it from there. After a confirmed choice, OnAnswered
 * handles success and failure alike, and decides by whether it can find a team that the player
 * owns.
 */
#include "roster/RecommendTeamDialog.h"

#include "app/util/FormatUtil.h"
#include "app/util/JsonUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/ScrollView.h"
#include "localization/texts/RosterTexts.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "roster/BaseTeamDetailView.h"
#include "roster/RecommendTeamView.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/TeamActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/creatures/MyVexosArgs.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(RecommendTeamDialog, BaseUIView) {
    FIELDS(teamDetailView, teamViews, scroll, content);
    METHODS(OnClickDetail, OnClickSelect);
}

static constexpr const char* loadingTag = "load_free_teams";

void RecommendTeamDialog::OnBeforeShow(const RecommendTeamData& data) {
    viewData = data;
    LoadFreeTeams();
}

void RecommendTeamDialog::LoadFreeTeams() {
    // Hides the previous offers, since this also runs again after a failed attempt to take a team.
    content->SetActive(false);
    UIManager::Instance()->ShowLoading(loadingTag);
    GameServerAPI::Dispatch(
        StoreActions::GetFreeTeams(viewData.tags, 0, RemoteConfigRoot::Current().web2.suggestFreeTeamNumber),
        {this, &RecommendTeamDialog::OnFreeTeams});
}

void RecommendTeamDialog::OnFreeTeams(const ActionPtr& action) {
    // Comes before the check for an open dialog; otherwise the loading indicator would stay if the
    // player closed the dialog while waiting.
    UIManager::Instance()->HideLoading(loadingTag);
    if (!IsOpen()) return;
    if (action->error) return ShowNoTeam(ErrorText(*action->error));
    const auto teams = JsonRecord::Read<ListTeam>(action->answer);
    // An unreadable answer is treated like an empty list: the empty message makes ShowNoTeam use
    // its default text.
    if (!teams || teams->items.empty()) return ShowNoTeam("");
    FillTeams(teams->items);
}

void RecommendTeamDialog::ShowNoTeam(const std::string& message) {
    static constexpr LocText::Text none{"no_free_team", "There is no team for these classes. Choose others!"};
    // The dialog has nothing to offer now, so it closes once the popup is answered.
    UIManager::Instance()->ShowMessagePopup(LocText::Warning(), message.empty() ? none() : message,
                                            {this, [this] { Hide(); }});
}

void RecommendTeamDialog::FillTeams(const std::vector<TeamData>& teams) {
    content->SetActive(true);
    UIHelper::ResizeListEntries(teamViews, static_cast<int>(teams.size()));
    for (std::size_t i = 0; i < teams.size(); ++i) {
        teamViews[i]->Setup(teams[i]);
        // Set replaces the listener, as these views may be used again when the offers are
        // reloaded.
        teamViews[i]->onClick.Set(this, &RecommendTeamDialog::ShowTeamDetail);
    }
    scroll->SetValue({0, 0});
    ShowTeamDetail(teams.front()); // OnFreeTeams has checked that there is one
}

void RecommendTeamDialog::ShowTeamDetail(const TeamData& team) {
    // Inactive views are spares from a longer list. They may hold an earlier offer or no team at
    // all, and GetTeam needs one, so the check for an active view must come first.
    for (const Ref<RecommendTeamView>& view : teamViews)
        view->SetSelected(view->GetObject()->IsActive() && view->GetTeam().id == team.id);
    teamDetailView->Show({.teamData = team});
}

void RecommendTeamDialog::OnClickDetail() {
    MyVexosArgs args;
    // Passes the Vexos themselves rather than their IDs, because the offered team isn't the
    // player's yet.
    for (const TeamMemberData& member : teamDetailView->GetTeam().fighters)
        args.vexos.push_back(member.GetVexoDataWithChosenParts());
    UIManager::Instance()->Show(
        ViewNames::MyVexos,
        {.initData = args, .queueType = LayerQueueType::FreezeAllOthers, .background = bgData()});
}

void RecommendTeamDialog::OnClickSelect() {
    using namespace LocText::FreeMode;
    // Copies the ID now, so the confirmation applies to the team that was on show when the player
    // tapped.
    const auto onAnswer = [this, id = teamDetailView->GetTeam().id](bool isSure) {
        if (isSure) TakeTeam(id);
    };
    UIManager::Instance()->ShowConfirmPopup(
        ConfirmChooseTeamTitle(), ConfirmChooseTeamMessage(), {this, onAnswer},
        {.confirmText = ConfirmChooseTeamOk(), .cancelText = ConfirmChooseTeamCancel()});
}

void RecommendTeamDialog::TakeTeam(const std::string& id) {
    // The request takes the ID as a number, while TeamData keeps it as text.
    change.Send({StoreActions::TakeFreeTeam(FormatUtil::ParseInt(id))},
                {this, &RecommendTeamDialog::OnAnswered},
                {.reread = [] { return StoreActions::GetPlayerTeams(20); },
                 // If the response was lost, the player may have the team already.
                 .onFailed = {this, &RecommendTeamDialog::OnAnswered}});
}

/// Returns the ID of the team that the player has taken. It may differ from that of the offered team.
static std::string FindTakenTeam(const StoreAction& answered) {
    // After a normal answer, the server's ID is used and the store isn't searched.
    std::string answeredId = JsonUtil::GetString(answered.answer, "id");
    if (!answeredId.empty()) return answeredId;
    // If the response was lost, the player's teams have been loaded again. Only players without a team can
    // take one, so a team of their own must be the new one.
    const auto store = GameServerAPI::Store();
    // Entries with another owner are passed over, so a team that merely happens to be in the store
    // isn't mistaken for the player's.
    for (const auto& [id, team] : store->GetTeams()->entries) {
        if (store->GetLoginData()->IsMe(team->owner)) return id;
    }
    return "";
}

void RecommendTeamDialog::OnAnswered(const ActionPtr& action) {
    const std::string id = FindTakenTeam(*action);
    // No team was found, so the attempt has failed. The offers are loaded again, as they may have
    // changed.
    if (id.empty()) return LoadFreeTeams();
    const auto profile = LocalPlayerProfile::Instance();
    // The profile gets the new team before the views close, so the screen below can already find
    // it there.
    profile->AddTeam(id);
    profile->SetVerifiedTeam(id);
    UIManager::Instance()->Hide(ViewNames::ChooseYourClass);
    Hide();
}
