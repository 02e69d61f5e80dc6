/*
 * Edits one of the player's teams and sends it to the server, either on request or when the player
 * leaves. The artifact view and the rename prompt write into `teamData` and mark it as changed.
 * OnClickSave and AutoSave both check the team with FindFault and send it through Save, but only
 * OnClickSave sets `pendingSave`. That request is settled by OnSaveResult or ResolvePendingSave,
 * whichever finds the team first. Both end in OnSaved, which makes the team the default one and
 * shows it again under its ID.
 */
#include "roster/TeamDetailView.h"

#include "app/util/JsonUtil.h"
#include "config/AppFlags.h"
#include "config/TextKeys.h"
#include "config/ViewNames.h"
#include "content/creatures/GenesFetcher.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/GenesData.h"
#include "roster/TeamArtifactView.h"
#include "roster/TeamMemberSlot.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreateSaveAction.h"
#include "store/actions/TeamActions.h"
#include "ui/creatures/MyVexosArgs.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/CommonPromt.h"

#include <algorithm>

REFLECT(TeamDetailView, BaseTeamDetailView) {
    FIELDS(toggleGear, artifactView);
    METHODS(OnClickEditName, OnToggleGearChanged);
}

static constexpr std::size_t teamSize = 3;

void TeamDetailView::OnCreated() {
    BaseTeamDetailView::OnCreated();
    toggleGear->onValueChanged.Set(this, &TeamDetailView::OnToggleGearChanged);
    artifactView->onChanged.Set(this, [this](TeamArtifactView* view) {
        // Takes only the artifact, since the view works on its own TeamData. A name changed after
        // the view's last Setup, for example, would be lost if the whole team were copied back.
        teamData.artifact = view->GetTeamData().artifact;
        SetChanged(true);
    });
}

static void ShowUnsavedToast() {
    static constexpr LocText::Text unsaved{"locid.team.message.unsaved", "Your team isn't saved yet."};
    ToastHelper::ShowTop(unsaved()); // so that it doesn't cover other toasts
}

void TeamDetailView::OnDisabled() {
    // Has to run before the check: for a team that the server knows, it clears the changed state.
    // A team that was deleted meanwhile stays changed, but gets no message because its `teamId`
    // isn't empty.
    AutoSave();
    // A new team stays in the editor, but can't fight until it's saved.
    if (IsChanged() && viewData.teamId.empty()) ShowUnsavedToast();
}

void TeamDetailView::Show(const ViewData& data) {
    // Must come first, while `teamData` and `viewData` still belong to the previous team.
    // `pendingSave` is dropped next, since its outcome would otherwise be applied to the team that
    // is shown now.
    AutoSave();
    pendingSave = nullptr;
    BaseTeamDetailView::Show(data);
}

void TeamDetailView::DiscardTeam() {
    // Calls the base class's Show below, because this class's own Show would save the changes
    // first. If a save is still under way, OnSaveResult ignores its response once `pendingSave` is
    // null.
    pendingSave = nullptr;
    BaseTeamDetailView::Show({});
}

void TeamDetailView::FillData() {
    BaseTeamDetailView::FillData();
    // ShowGear depends on whether a slot has a member, so the toggle's state is applied again
    // after the data has been filled in.
    OnToggleGearChanged(toggleGear->GetValue());
    artifactView->Setup(&teamData);
}

void TeamDetailView::OnToggleGearChanged(bool isOn) {
    for (const Ref<TeamMemberSlot>& slot : slots) slot->ShowGear(isOn);
}

void TeamDetailView::OnSlotClickAdd(TeamMemberSlot* slot) {
    // Keeps the position by value and lets Add look up the slot when the player has chosen.
    const auto add = [this, position = slot->position](const std::string& id) { Add(position, id); };
    MyVexosArgs args{.includeUnusable = false, .onSelect = {this, add}};
    for (const TeamMemberData& member : teamData.fighters) args.ignoreIds.push_back(member.fighterId);
    UIManager::Instance()->Show(ViewNames::MyVexos, {.initData = args});
}

void TeamDetailView::Add(int position, const std::string& vexoId) {
    // A Vexo can't fill two slots, even if the team has changed since the list was opened.
    // `position` must be a valid index of `slots`. The slot gets a new member, so nothing of the
    // previous one, such as its gear, carries over.
    if (std::ranges::count(teamData.fighters, vexoId, &TeamMemberData::fighterId) > 0) return;
    const std::string genes = GameServerAPI::Store()->GetGenes()->GetVexoGenes(vexoId);
    const Ref<TeamMemberSlot> slot = slots[static_cast<std::size_t>(position)];
    slot->Setup(TeamMemberData{.fighterId = vexoId, .position = position, .genes512 = genes});
    UpdateData();
    Select(slot);
}

void TeamDetailView::OnClickEditName() {
    static constexpr LocText::Text title{"locid.team.rename", "Rename team"};
    static constexpr LocText::Text placeholder{"locid.team.name", "Name"};
    static constexpr LocText::Text submit{"locid.ok", "OK"};
    const auto rename = [this](const std::string& name) {
        const std::string_view trimmed = Letters::Trim(name);
        // Confirming an empty or unchanged name doesn't mark the team as changed. If the team is
        // called "Alpha", entering " Alpha " has no effect either, because the spaces are trimmed
        // first.
        if (trimmed.empty() || trimmed == teamData.name) return;
        teamData.name = trimmed;
        teamNameText->SetText(teamData.name);
        SetChanged(true);
    };
    const CommonPromt::ViewData prompt{.closable = true,
                                       .characterLimit = 30,
                                       .title = title(),
                                       .button = submit(),
                                       .defaultValue = teamData.name,
                                       .placeholder = placeholder(),
                                       .onSubmit = {this, rename}};
    UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = prompt});
}

/// Returns the key of a message that says why the team can't be saved, or null if it can.
static const char* FindFault(const TeamData& team) {
    // The name comes first, so a team that has neither a name nor enough members reports the
    // missing name. With 2 members, 2 < 3 yields the message about members.
    if (team.name.empty()) return TextKeys::Message::EmptyTeamName;
    return team.fighters.size() < teamSize ? TextKeys::Message::LackTeamMember : nullptr;
}

void TeamDetailView::OnClickSave() {
    if (const char* fault = FindFault(teamData)) {
        UIManager::Instance()->ShowMessagePopup("", LocText::Get(fault));
        return;
    }
    // Set before sending, since OnSaveResult ignores a response when nothing is pending.
    pendingSave = StoreActions::CreateSaveAction(teamData);
    Save(pendingSave, {this, &TeamDetailView::OnSaveResult});
}

void TeamDetailView::Save(const ActionPtr& action, Callback<const ActionPtr&> onSaved) {
    // `reread` supplies the request for the player's teams. ResolvePendingSave compares the teams
    // in the store with the edited one.
    change.Send({action}, std::move(onSaved),
                {.reread = [] { return StoreActions::GetPlayerTeams(GameConstants::MaxTeams); }});
}

/// Makes this the default team. The server has to verify the team again, even after a rejection.
static void UseForBattles(const std::string& teamId) {
    const auto profile = LocalPlayerProfile::Instance();
    profile->SetVerifiedTeam("");
    profile->SetDefaultTeam(teamId);
}

/// Returns the saved team's ID. Empty if the team is new and the response doesn't contain its ID.
static std::string GetSavedId(const StoreAction& saving, const TeamData& team) {
    return JsonUtil::GetString(saving.answer, "id", team.id);
}

// Called only if the server has saved the team.
void TeamDetailView::OnSaveResult(const ActionPtr& action) {
    if (!pendingSave) return; // ResolvePendingSave has already found the team
    const std::string id = GetSavedId(*action, teamData);
    if (id.empty()) return ResolvePendingSave();
    // Must precede OnSaved, which calls Show and thereby AutoSave. An existing team that still
    // counted as changed would be sent a second time.
    SetChanged(false);
    pendingSave = nullptr;
    OnSaved(id);
}

static bool IsSameMember(const TeamMemberData& a, const TeamMemberData& b) {
    // Genes and validity aren't compared, so a difference there doesn't prevent a match. Missing
    // part options count as equal to default ones.
    return a.fighterId == b.fighterId && a.position == b.position && a.gearType == b.gearType &&
           a.gearPriority == b.gearPriority &&
           a.partOptions.value_or(PartOptions()) == b.partOptions.value_or(PartOptions());
}

static bool IsSameTeam(const TeamData& a, const TeamData& b) {
    // Members are compared in order, so the same members in another order make a different team.
    // IDs are left to the caller, since a new team has none yet.
    return a.name == b.name && a.artifact == b.artifact &&
           std::ranges::equal(a.fighters, b.fighters, IsSameMember);
}

void TeamDetailView::ResolvePendingSave() {
    // While the change is busy, the outcome is still open.
    if (!pendingSave || change.IsBusy()) return;
    const bool hasResponse = pendingSave->response.has_value();
    if (hasResponse && !GetSavedId(*pendingSave, teamData).empty()) return; // OnSaveResult handles this
    // Without a response or an ID, the team was saved if the server now has one with the same content.
    const auto teams = GameServerAPI::Store()->GetTeams();
    for (const auto& [id, team] : teams->entries) {
        // A new team may match any entry, a known team only its own: with the ID "7", all entries
        // except "7" are skipped.
        const bool mayBeThisTeam = teamData.id.empty() || teamData.id == id;
        if (mayBeThisTeam && IsSameTeam(*team, teamData)) {
            SetChanged(false);
            return OnSaved(id);
        }
    }
    // `pendingSave` is kept, so the next call looks for the team again.
    ShowUnsavedToast();
}

void TeamDetailView::OnSaved(const std::string& id) {
    AppFlags::FetchedMyTeams = false;
    LocalPlayerProfile::Instance()->AddTeam(id);
    UseForBattles(id);
    ToastHelper::Show(
        LocText::Get(teamData.id.empty() ? TextKeys::Message::TeamCreated : TextKeys::Message::TeamUpdated));
    // Assigned only after the message was chosen, because an empty ID is what tells a created team
    // from an updated one.
    teamData.id = id;
    const auto onSaved = viewData.onSaved; // a copy, since Show replaces viewData
    onSaved(teamData);
    Show({.teamId = id, .onSaved = onSaved}); // also clears `pendingSave`
}

void TeamDetailView::AutoSave() {
    EndEditCards();
    // A copy for the callback below, which may run when `viewData` already describes another team.
    const std::string id = viewData.teamId;
    // The team is new, or has been deleted meanwhile.
    const bool isUnknown = !GameServerAPI::Store()->GetTeams()->GetTeamState(id);
    if (!IsChanged() || isUnknown) return;
    // When the player returns, the editor shows the server's version.
    SetChanged(false);
    static constexpr LocText::Text saved{"locid.team.message.autosaved", "Your changes are saved."};
    static constexpr LocText::Text dropped{"locid.team.message.dropped",
                                           "Your changes are dropped: a team needs 3 Vexos."};
    // The changed state is already cleared, so an incomplete team is given up here and reported
    // once.
    if (FindFault(teamData)) return ToastHelper::Show(dropped());
    // Doesn't use OnSaved, which would show this team again although the player has left it. The
    // team is prepared for battles only if it's the active one when the response arrives.
    const auto onAutoSaved = [id] {
        if (LocalPlayerProfile::Instance()->GetCommonData().activeTeam == id) UseForBattles(id);
        ToastHelper::Show(saved());
    };
    Save(StoreActions::CreateSaveAction(teamData), {this, onAutoSaved});
}
