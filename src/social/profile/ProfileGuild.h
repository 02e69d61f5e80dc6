#pragma once

#include "engine/core/Component.h"

#include <string>

class BaseGuildView;
class Label;
struct GameProfile;
struct GuildMembersData;

/// The part of a profile that shows the player's guild, role and contribution.
class ProfileGuild : public Component {
public:
    void Fill(const std::string& user, const GameProfile& profile);

private:
    friend Reflection;
    void SetHasGuild(bool hasGuild);
    void ShowMember(const GuildMembersData& members);

    Ref<BaseGuildView> guildView;
    Ref<Label> textRole;
    Ref<Label> textCP;
    Ref<SceneObject> noGuild;

    std::string userId;
    std::string guildId;
};
