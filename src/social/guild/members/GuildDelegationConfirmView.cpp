/*
 * Lets the player pick the member who gets the Vexos whose ids the view was opened with. A click
 * on a row leads through the question of GuildMemberList::Ask to AssignToMember, which sends the
 * ids and hides the view when the change is done.
 */
#include "social/guild/members/GuildDelegationConfirmView.h"

#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "localization/texts/GuildTexts.h"
#include "social/guild/members/GuildMemberList.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/GameProfileStateCache.h"
#include "store/actions/GuildActions.h"
#include "ui/framework/ToastHelper.h"

REFLECT(GuildDelegationConfirmView, BaseUIView) {
    FIELDS(members);
}

void GuildDelegationConfirmView::OnCreated() {
    members->onClick.Add(this, &GuildDelegationConfirmView::OnClickMember);
}

void GuildDelegationConfirmView::OnBeforeShow(const std::vector<int>& ids) {
    // Kept in the view because they are sent only after the player has confirmed.
    vexoIDs = ids;
    members->Setup();
}

void GuildDelegationConfirmView::OnRefresh() {
    members->Refresh();
}

void GuildDelegationConfirmView::OnClickMember(const GuildMemberView* row) {
    using namespace LocText::Guild;
    const std::string& id = row->GetId();
    const std::string name = GameProfileStateCache::GetProfileNameSync(id);
    const std::string message = Letters::Replace(DelegationAssignMessage(), "{n}", name);
    // The callback captures its own copy of the id, since the row may be filled with another
    // member while the question is open.
    members->Ask(id, DelegationAssignTitle(), message, {.confirmText = DelegationAssignButton()},
                 {this, [this, id] { AssignToMember(id); }});
}

void GuildDelegationConfirmView::AssignToMember(const std::string& clientID) {
    const auto onDone = [this] {
        ToastHelper::Show(LocText::Success());
        Hide();
    };
    change.Send(StoreActions::Guild_Delegation_Assign(clientID, vexoIDs), {this, onDone});
}
