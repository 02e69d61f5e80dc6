#pragma once

#include "models/social/FriendData.h"
#include "social/friends/PlayerView.h"

class RowMenu;

/// A row with a friend or with the other player of a friend request. It shows what friends are doing, with
/// buttons for what is possible right now. Everything else is in the row's menu, if the layout has one.
class FriendView : public PlayerView {
public:
    void Show(const FriendEntry& entry);

    // Called by the layout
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
