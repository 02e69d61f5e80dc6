#pragma once

#include "models/social/AllGuildMembersData.h"
#include "social/guild/GuildChange.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class Button;
class GuildMemberView;
class Label;
class Toggle;
class ToggleGroup;

/// Gives a member another role, which must be below the player's own.
class GuildChangeRoleView : public ViewOf<GuildMember> {
public:
    // Called by the layout
    void RefreshButton();
    void OnSubmit();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const GuildMember& shown) override;

private:
    friend Reflection;

    void OnMembersChanged();
    void Fill();

    Ref<GuildMemberView> memberView;
    Ref<Label> tmpSubtitle;
    Ref<Button> buttonSubmit;
    Ref<ToggleGroup> toggleGroup;
    Ref<Toggle> prefabRole;
    std::vector<Ref<Toggle>> toggles;

    GuildMember member;
    GuildChange change;
};
