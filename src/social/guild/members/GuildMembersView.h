#pragma once

#include "social/guild/GuildChange.h"
#include "social/guild/members/GuildMemberList.h"

#include <string>

class Label;
class RowMenu;

/// Who is in a guild, as a part of its page. A tap on a member opens what the player may do about him.
///
///     <use layout="views/Components/GuildMembers" id="membersView"/>
///     membersView->Setup(guildId);
class GuildMembersView : public Component {
public:
    void Setup(const std::string& guildId);
    /// Reads them anew, for the page's F5.
    void ForceRefresh() { members->Refresh(); }

    /// For the layout: where guild points come from.
    void OnClickGPCalculation();

protected:
    void OnCreated() override;
    void OnFirstFrame() override;

private:
    friend Reflection;

    void OnMembersChanged();
    void UpdateTitle();
    void UpdateOwnRow();

    void OpenMenu(const GuildMemberView* row);
    // What the menu does with the member of this id.
    void OnViewProfile(const std::string& id);
    void OnChangeRole(const std::string& id);
    void OnRemove(const std::string& id);
    void OnMute(const std::string& id);
    void OnUnmute(const std::string& id);
    void SendChange(const ActionPtr& action, const std::string& successText = {});

    Ref<GuildMemberList> members;
    Ref<GuildMemberView> yourView;
    Ref<Label> tmpTitle;
    Ref<RowMenu> menu;
    GuildChange change;
};
