#pragma once

#include "social/guild/GuildChange.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class GuildMemberList;
class GuildMemberView;

/// Lets a leader choose which member gets some of the guild's Vexos. The view's data is the Vexos' ids.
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
