#pragma once

#include "social/guild/GuildChange.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class GuildMemberList;
class GuildMemberView;

/// Who shall have the guild's Vexos of these ids? They go to the member whom the leader taps and confirms.
class GuildDelegationConfirmView : public ViewOf<std::vector<int>> {
protected:
    void OnCreated() override;
    void OnBeforeShow(const std::vector<int>& ids) override;
    void OnRefresh() override;

private:
    friend Reflection;

    void OnClickMember(const GuildMemberView* row);
    void AssignToMember(const std::string& clientID);

    Ref<GuildMemberList> members;
    std::vector<int> vexoIDs;
    GuildChange change;
};
