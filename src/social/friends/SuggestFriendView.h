#pragma once

#include "social/friends/PlayerView.h"

/// Somebody whom the player might like to have as a friend. Once he is asked, the row says so, and stays
/// where it is while the player goes on to the next one.
class SuggestFriendView : public PlayerView {
public:
    void Show(const std::string& player);

    // For the layout's button.
    void OnClickAddFriend();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void UpdateFriendship();

    Ref<SceneObject> requestSent;
    Ref<SceneObject> friendAlready;
    Ref<SceneObject> buttonAddFriend;
};
