#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

#include <string>

class Button;

/// In the profile of somebody else: what the two players are to one another, as buttons that change it.
class ProfileFriendship : public Component {
public:
    void Setup(const std::string& user);

    // For the layout
    void OnClickAddFriend();
    void OnClickRemoveFriend();
    void OnClickBlock();
    void OnClickUnblock();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;
    void Fill();
    void Remove();
    void Send(Button* button, const ActionPtr& action, const std::string& done);

    Ref<Button> buttonAddFriend;
    Ref<Button> buttonRemoveFriend;
    Ref<Button> buttonBlock;
    Ref<Button> buttonUnblock;

    std::string userId;
    /// Until then a tap was still meant for the button that has just made room for another.
    double calmUntil = 0;
    ServerChange change;
};
