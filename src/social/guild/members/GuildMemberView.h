#pragma once

#include "engine/core/SceneObject.h"
#include "models/social/AllGuildMembersData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class Image;
class Label;

/// A row with a member: rank, name, role and last time online. Some layouts add points and assigned Vexos.
class GuildMemberView : public DynamicScrollerCellView {
public:
    /// With rank 0, no rank is shown.
    void Setup(const GuildMember& member, int rank = 0);
    const std::string& GetId() const { return address; }

    Event<GuildMemberView*> onClick;

    /// The number of the guild's Vexos that are assigned to this member.
    static int CountAssignedVexos(const std::string& clientID);

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnClick() { onClick(this); }
    void UpdateName();

    Ref<Label> tmpName;
    Ref<Label> tmpRole;
    Ref<Label> tmpOnline;
    Ref<Label> tmpRank;
    Ref<Image> iconRank;
    Ref<Label> tmpGP;
    Ref<Label> tmpCP;
    Ref<Label> tmpAssignedVexo;

    std::string address;
};
