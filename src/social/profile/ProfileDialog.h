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

/// A player's profile: the card, and beside it guild, badges and addresses. Players can change their own
/// profile here, and befriend others or send them gems.
class ProfileDialog : public ViewOf<ProfileViewData> {
public:
    void Setup(const ProfileViewData& data);

    // Called by the layout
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

    // These two share the same place: `others` has the buttons in another player's profile, and `creatorCode`
    // is shown in the player's own.
    Ref<SceneObject> others;
    Ref<ProfileFriendship> friendship;
    Ref<SceneObject> creatorCode;

    ProfileViewData viewData;
    bool isMine = false;
};
