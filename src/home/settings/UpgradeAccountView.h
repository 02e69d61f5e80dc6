#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"
#include "ui/people/UpgradeReason.h"

class Label;

/// Upgrades an ordinary account to one with a wallet, which can't be undone. The view can be shown with a
/// reason why the player should upgrade.
class UpgradeAccountView : public ViewOf<UpgradeReason> {
public:
    /// Called by the layout's button.
    void Upgrade();

protected:
    void OnBeforeShow(const UpgradeReason& reason) override;

private:
    friend Reflection;

    void OnUpgraded();
    /// Tells the player about the success, and then restarts the game from the splash scene.
    static void ShowUpgradeSuccess();

    Ref<Label> message;
    ServerChange change;
};
