#pragma once

#include "engine/core/Component.h"

#include <string>

class Button;
class FriendChanges;

/// The buttons in another player's profile that change the friendship. While a change is pending, a loading
/// circle replaces them.
class ProfileFriendship : public Component {
public:
    void Setup(const std::string& user);

    // Called by the layout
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
    /// The component on the enclosing screen.
    Ref<FriendChanges> changes;
};
