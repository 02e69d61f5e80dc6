#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class FriendChanges;
class Label;
class UserTierView;

/// A row with a player, for the lists of the "Friends" screen: name, address, tier and buttons. While a
/// change to the player is pending, a loading circle replaces the buttons.
class PlayerView : public DynamicScrollerCellView {
public:
    void Show(const std::string& player);

    // Called by the layout
    void OnViewProfile() { OpenProfile(address); }
    void OnClickUnblock();

    static void OpenProfile(const std::string& player);

protected:
    void OnCreated() override;

    std::string address;
    /// The component on the enclosing screen.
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
