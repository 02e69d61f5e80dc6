/*
 * Edits a copy of a team through its slots. Show picks the team and FillData writes it into the
 * slots; after the player adds, moves or removes a member, UpdateData goes the other way,
 * rebuilding the fighters from the slots, and then fills the slots again. Card edits change
 * `teamData` directly and only need the second half. SetChanged ties the Save button to the
 * unsaved state.
 */
#include "roster/BaseTeamDetailView.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "roster/HomeVexoDetailView.h"
#include "roster/TeamMemberSlot.h"
#include "store/GameServerAPI.h"

#include <algorithm>

REFLECT(BaseTeamDetailView, Component) {
    FIELDS(teamNameText, slots);
    OPTIONAL(buttonSave, vexoDetailView, cardEditor);
    METHODS(OnClickSave, EndEditCards);
}

void BaseTeamDetailView::OnCreated() {
    for (std::size_t i = 0; i < slots.size(); ++i) {
        TeamMemberSlot& slot = *slots[i];
        // The index becomes the slot's position, which FillData uses to find its member, so this
        // has to run before the first Show.
        slot.position = static_cast<int>(i);
        slot.onSelect.Set(this, &BaseTeamDetailView::OnSlotSelect);
        slot.onClickAdd.Set(this, [this](TeamMemberSlot* clicked) { OnSlotClickAdd(clicked); });
        slot.onRemoved.Set(this, &BaseTeamDetailView::OnSlotRemoved);
        slot.onEditCards.Set(this, &BaseTeamDetailView::OnSlotEditCards);
        // The slot reports a change to its own member, so the data is collected without refilling
        // the slots.
        slot.onGearChanged.Set(this, [this] {
            UpdateDataFighters();
            SetChanged(true);
        });
    }
}

void BaseTeamDetailView::Show(const ViewData& data) {
    viewData = data;
    const auto storedTeam = GameServerAPI::Store()->GetTeams()->GetTeamState(data.teamId);
    static constexpr LocText::Text newTeam{"locid.team.new", "New team"};
    // A team passed by the caller wins over the stored one. Both are copied, so edits don't reach
    // the store.
    if (data.teamData) {
        teamData = *data.teamData;
    } else if (storedTeam) {
        teamData = *storedTeam;
    } else {
        teamData = TeamData();
        teamData.name = newTeam();
    }
    CommonExtensions::SetActive(cardEditor, false);
    Select(nullptr);
    FillData();
    SetChanged(false);
}

void BaseTeamDetailView::FillData() {
    teamNameText->SetText(teamData.name);
    for (const Ref<TeamMemberSlot>& slot : slots) {
        // Looks up members by position, not by their order in the list: a lone member with
        // position 2 fills the third slot and leaves the first two addable.
        const auto member = std::ranges::find(teamData.fighters, slot->position, &TeamMemberData::position);
        const bool isTaken = member != teamData.fighters.end();
        slot->SetAddable(!isTaken);
        if (isTaken) {
            SetupMemberSlot(*slot, *member);
        } else {
            slot->Setup(std::nullopt);
        }
    }
}

void BaseTeamDetailView::SetupMemberSlot(TeamMemberSlot& slot, const TeamMemberData& member) {
    slot.Setup(member);
}

void BaseTeamDetailView::OnClickSave() {
    viewData.onSaved(teamData);
}

void BaseTeamDetailView::OnSlotClickAdd(TeamMemberSlot*) {
    UpdateData();
}

void BaseTeamDetailView::Select(TeamMemberSlot* slot) {
    currentSlot = slot;
    for (const Ref<TeamMemberSlot>& other : slots) other->SetSelected(other == slot);
}

void BaseTeamDetailView::OnSlotSelect(TeamMemberSlot* slot) {
    // The first tap selects a member. A second tap on another slot swaps both.
    if (!currentSlot) {
        if (slot->GetMember()) Select(slot);
        return;
    }
    if (currentSlot != slot) {
        // Both members are copied before either slot changes, or the first Setup would overwrite
        // the one still needed. An empty target works too: moving from slot 0 to an empty slot 2
        // passes nullopt back to slot 0.
        const std::optional<TeamMemberData> moved = currentSlot->GetMember();
        const std::optional<TeamMemberData> replaced = slot->GetMember();
        slot->Setup(moved);
        currentSlot->Setup(replaced);
        UpdateData();
    }
    Select(nullptr);
}

void BaseTeamDetailView::OnSlotRemoved(TeamMemberSlot* slot) {
    // The slot must be empty before OnSlotSelect runs, so that its swap becomes a move. If the
    // removed member was itself the selected one, that call only clears the selection.
    slot->Setup(std::nullopt);
    UpdateData();
    // If another member is selected, it moves to the empty slot.
    if (currentSlot) OnSlotSelect(slot);
}

void BaseTeamDetailView::OnSlotEditCards(TeamMemberSlot* slot) {
    if (!vexoDetailView || !slot->GetMember()) return;
    Select(slot);
    cardEditor->SetActive(true);
    vexoDetailView->Show(slot->GetMember()->GetVexoData());
    vexoDetailView->SetSelectedParts(slot->GetMember()->GetSelectedParts());
}

bool BaseTeamDetailView::EndEditCards() {
    const bool wasEditing = cardEditor && cardEditor->IsActive();
    if (!wasEditing) return false;
    cardEditor->SetActive(false);
    Select(nullptr);
    const auto& vexo = vexoDetailView->GetVexo();
    const std::string vexoId = vexo ? std::to_string(vexo->id) : "";
    const auto member = std::ranges::find(teamData.fighters, vexoId, &TeamMemberData::fighterId);
    if (!vexo || member == teamData.fighters.end()) return true;
    const PartOptions options = vexoDetailView->GetPartOptions();
    // A member without options counts as having the default ones, so opening and closing the panel
    // doesn't mark the team as changed.
    const bool isUnchanged = options == member->partOptions.value_or(PartOptions());
    if (isUnchanged) return true;
    member->partOptions = options;
    member->GenerateAppliedGenes(vexoDetailView->GetSelectedCards());
    FillData();
    SetChanged(true);
    return true;
}

void BaseTeamDetailView::UpdateDataFighters() {
    teamData.fighters.clear();
    for (const Ref<TeamMemberSlot>& slot : slots) {
        if (!slot->GetMember()) continue;
        TeamMemberData& member = teamData.fighters.emplace_back(*slot->GetMember());
        // After a swap, the member still carries the position of its old slot.
        member.position = slot->position;
        // The server checks the member again.
        member.isValid = true;
    }
}

void BaseTeamDetailView::UpdateData() {
    UpdateDataFighters();
    FillData();
    SetChanged(true);
}

void BaseTeamDetailView::SetChanged(bool value) {
    isChanged = value;
    if (buttonSave) buttonSave->SetInteractable(value);
}
