#pragma once

#include "engine/core/Component.h"

#include <string>

class Button;
class FriendChanges;

/// In the profile of somebody else: what the two players are to one another, as buttons that change it. While
/// the server is at it, a circle takes their place.
class ProfileFriendship : public Component {
public:
    void Setup(const std::string& user);

    // For the layout
    void OnClickAddFriend();
    void OnClickRemoveFriend();
    void OnClickBlock();
    void OnClickUnblock();

protected:
    void OnCreated() override;

private:
    friend Reflection;
    void Fill();

    Ref<Button> buttonAddFriend;
    Ref<Button> buttonRemoveFriend;
    Ref<Button> buttonBlock;
    Ref<Button> buttonUnblock;
    Ref<SceneObject> waiting;

    std::string userId;
    /// The screen's.
    Ref<FriendChanges> changes;
};
