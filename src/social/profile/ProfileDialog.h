#pragma once

#include "ui/framework/ViewOf.h"
#include "ui/people/ProfileViewData.h"

class Label;
class ProfileBadges;
class ProfileCard;
class ProfileChoices;
class ProfileFriendship;
class ProfileGuild;
class ProfileLoader;

/// All about one player. The card comes first; beside it stand guild, badges and addresses. Others can be
/// befriended and given gems here, and the own profile can be changed.
class ProfileDialog : public ViewOf<ProfileViewData> {
public:
    void Setup(const ProfileViewData& data);

    // For the layout
    void OnClickCollection();
    void OnClickSendGem();
    void OnClickRefresh();
    void OnClickVantuCopy();
    void OnClickKeldriftCopy();
    void OnClickCopyCreatorCode();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ProfileViewData& data) override { Setup(data); }
    void OnRefresh() override { OnClickRefresh(); }

private:
    friend Reflection;
    void FillProfile();

    Ref<ProfileLoader> loader;
    Ref<ProfileCard> card;
    Ref<ProfileChoices> choices;
    Ref<ProfileGuild> guild;
    Ref<ProfileBadges> badges;
    Ref<Label> vantuAddress;
    Ref<Label> keldriftAddress;
    Ref<Label> textCreatorCode;

    // In the same place: what the player does with somebody else, and the own creator code.
    Ref<SceneObject> others;
    Ref<ProfileFriendship> friendship;
    Ref<SceneObject> creatorCode;

    ProfileViewData viewData;
};
