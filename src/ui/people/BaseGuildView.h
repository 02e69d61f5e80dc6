#pragma once

#include "models/social/AllGuildData.h"
#include "ui/framework/BaseUIView.h"

#include <string>

class Image;
class Label;

/// A guild as others see it: its sign, the avatar on a pennant of its banner, its name and numbers. Cards and
/// rows show some of it, and lead to the guild's page; the page itself derives from this.
class BaseGuildView : public BaseUIView {
public:
    virtual void Setup(const GuildData& guild);
    /// What profiles know of a guild.
    virtual void SetupBase(const GameProfile::Guild& guild);
    const std::string& GetId() const { return id; }

    /// For layouts: opens the guild's page.
    void OnViewGuild();

    // A picture that comes with the client, or a file of the guilds' own. Without one nothing is seen.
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
