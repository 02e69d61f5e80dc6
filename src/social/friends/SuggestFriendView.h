#pragma once

#include "social/friends/PlayerView.h"

/// A row with a suggested friend. After a request, the row stays in place and shows that it was sent.
class SuggestFriendView : public PlayerView {
public:
    void Show(const std::string& player);

    // Called by the layout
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
