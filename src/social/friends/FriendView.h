#pragma once

#include "models/social/FriendData.h"
#include "social/friends/PlayerView.h"

class RowMenu;

/// A friend, or somebody who asks or was asked to be one: what he is doing, and what can be done about it
/// right now. All else is in the menu of the row, if the layout has one.
class FriendView : public PlayerView {
public:
    void Show(const FriendEntry& entry);

    // For the layout's buttons.
    void OnClick();
    void OnClickAccept();
    void OnClickReject();
    void OnClickBlock();
    void OnClickChallenge();
    void OnClickWatch();

private:
    friend Reflection;

    void UpdateOnlineState();

    Ref<SceneObject> objOnline;
    Ref<SceneObject> objOffline;
    Ref<Label> textOnline;
    Ref<SceneObject> buttonChallenge;
    Ref<SceneObject> buttonWatch;
    Ref<RowMenu> contextMenu;
    bool isFriend = false;
};
