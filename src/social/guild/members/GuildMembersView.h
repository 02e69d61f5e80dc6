#pragma once

#include "social/guild/GuildChange.h"
#include "social/guild/members/GuildMemberList.h"

#include <string>

class Label;
class RowMenu;

/// The list of members on a guild's page. A tap on a member opens a menu with what the player may do:
///
///     <use layout="views/Components/GuildMembers" id="membersView"/>
///     membersView->Setup(guildId);
class GuildMembersView : public Component {
public:
    void Setup(const std::string& guildId);
    /// Loads the members again. Called when the page is refreshed.
    void ForceRefresh() { members->Refresh(); }

    /// Called by the layout: shows the sources of today's guild points.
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
    // The menu's entries. `id` is the member's.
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
