#pragma once

#include "models/social/AllGuildData.h"
#include "ui/framework/BaseUIView.h"

#include <string>

class Image;
class Label;

/// What everybody can see of a guild: its avatar on its banner, its name and its numbers. Cards and rows show
/// some of this and open the guild's page, which is derived from this class.
class BaseGuildView : public BaseUIView {
public:
    virtual void Setup(const GuildData& guild);
    /// Shows what a profile contains about the player's guild.
    virtual void SetupBase(const GameProfile::Guild& guild);
    const std::string& GetId() const { return id; }

    /// Called by layouts. Opens the guild's page.
    void OnViewGuild();

    // Show one of the client's own pictures, or a file that belongs to a guild. If the name is empty, the
    // image becomes empty, too.
    static void LoadAvatar(Image* image, const std::string& name);
    static void LoadBanner(Image* image, const std::string& name);

protected:
    void OnCreated() override;

private:
    friend Reflection;
    void SetOwnerName(const std::string& name);

    Ref<Image> imgAvatar;
    Ref<Image> imgBanner;
    Ref<SceneObject> iconVerified;
    Ref<Label> tmpOwner;
    Ref<Label> tmpName;
    Ref<Label> tmpDescription;
    Ref<Label> tmpType;
    Ref<Label> tmpCountry;
    Ref<Label> tmpFlag;
    Ref<Label> tmpCountryAndFlag;
    Ref<Label> tmpLevel;
    Ref<Label> tmpCP;
    Ref<Label> tmpMembers;
    Ref<Label> tmpGP;

    std::string id;
    std::string ownerID;
};
