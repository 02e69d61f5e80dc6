#pragma once

#include "engine/core/SceneObject.h"
#include "models/social/AllGuildMembersData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class Image;
class Label;

/// A member of a guild as a row: place, name, role and when he was there last. The numbers are there where a
/// layout has them.
class GuildMemberView : public DynamicScrollerCellView {
public:
    /// Without a rank the row stands alone.
    void Setup(const GuildMember& member, int rank = 0);
    const std::string& GetId() const { return address; }

    Event<GuildMemberView*> onClick;

    /// How many of the guild's Vexos a member has.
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
