/*
 * Offers the roles that a member can be given and sends the chosen one to the server. OnBeforeShow
 * copies the member, and Fill builds a toggle for each allowed role. The name of a toggle's object
 * carries the role from Fill to OnSubmit. While the view is in use, changes in the store reach
 * OnMembersChanged, which compares them with the copy.
 */
#include "social/guild/members/GuildChangeRoleView.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "localization/texts/GuildTexts.h"
#include "social/guild/GuildService.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"

REFLECT(GuildChangeRoleView, BaseUIView) {
    FIELDS(memberView, tmpSubtitle, buttonSubmit, toggleGroup, prefabRole);
    METHODS(RefreshButton, OnSubmit);
}

void GuildChangeRoleView::OnFirstFrame() {
    Follow<AllGuildMembersData>(this, &GuildChangeRoleView::OnMembersChanged);
}

void GuildChangeRoleView::OnBeforeShow(const GuildMember& shown) {
    member = shown;
    Fill();
}

/// Closes the view if the member has left, and starts over if another leader has changed the role.
void GuildChangeRoleView::OnMembersChanged() {
    const auto members = GameServerAPI::Store()->GetAllGuildMembers()->Get(member.guildID);
    const GuildMember* now = members->Get(member.clientID);
    if (!now) return Hide();
    // Compared before the copy is overwritten. Fill clears the player's choice, so it runs only if
    // the role differs. Other changes just update the member's row.
    const bool hasOtherRole = now->role != member.role;
    member = *now;
    if (hasOtherRole) {
        Fill();
    } else {
        memberView->Setup(member);
    }
}

void GuildChangeRoleView::Fill() {
    memberView->Setup(member);
    // A remote text may have a placeholder for the member. The name is shown above, so the placeholder is
    // replaced by the word "member".
    tmpSubtitle->SetText(Letters::Replace(LocText::Guild::ChangeRoleMessage(), "{n}",
                                          Letters::Lower(GuildRole::GetName(GuildRole::member))));
    const int mine = GuildRole::GetRank(GuildService::MyGuild().role);
    std::vector<std::string> offered;
    for (const char* role : GuildRole::all) {
        const bool isBelowMine = GuildRole::GetRank(role) > mine; // rank 0 is the highest
        // If the player has rank 1 and the member rank 2, a role of rank 3 is offered. Ranks 0 and
        // 1 aren't below the player's, and the member already has the role of rank 2.
        if (isBelowMine && role != member.role) offered.emplace_back(role);
    }
    const auto show = [](Toggle& toggle, const std::string& role) {
        toggle.GetObject()->name = role;
        Inside<Label>(toggle).SetText(GuildRole::GetName(role));
    };
    CommonUtil::ShowCachedViews(prefabRole, offered, toggles, show);
    // The toggles are reused, so one may still be on from an earlier choice. RefreshButton comes
    // afterwards, to disable the button until a role is chosen.
    toggleGroup->TurnAllOff();
    RefreshButton();
}

void GuildChangeRoleView::RefreshButton() {
    buttonSubmit->SetInteractable(toggleGroup->GetActive() != nullptr);
}

void GuildChangeRoleView::OnSubmit() {
    const Toggle* chosen = toggleGroup->GetActive();
    if (!chosen) return;
    const auto onDone = [this] {
        ToastHelper::Show(LocText::Guild::ChangeRoleSuccess());
        Hide();
    };
    change.Send(StoreActions::Guild_ChangeMemberRole(member.clientID, chosen->GetObject()->name),
                {this, onDone});
}
