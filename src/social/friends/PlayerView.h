#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class FriendChanges;
class Label;
class UserTierView;

/// A player in a list of the friends' screens: name, address and tier, and what can be done about him. While
/// the server is at it, a circle takes the place of the buttons.
class PlayerView : public DynamicScrollerCellView {
public:
    void Show(const std::string& player);

    // For the layout's buttons.
    void OnViewProfile() { OpenProfile(address); }
    void OnClickUnblock();

    static void OpenProfile(const std::string& player);

protected:
    void OnCreated() override;

    std::string address;
    /// The screen's.
    Ref<FriendChanges> changes;

private:
    friend Reflection;

    void UpdateName();
    void UpdateBusy();

    Ref<UserTierView> tierView;
    Ref<Label> textAddress;
    Ref<Label> textName;
    Ref<SceneObject> buttons;
    Ref<SceneObject> waiting;
};
