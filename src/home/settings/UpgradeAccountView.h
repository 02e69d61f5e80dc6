#pragma once

#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"
#include "ui/people/UpgradeReason.h"

class Label;

/// Turns an ordinary account into one with a wallet, which can't be undone. It can be opened with the reason
/// why the player should.
class UpgradeAccountView : public ViewOf<UpgradeReason> {
public:
    /// For the layout's button.
    void Upgrade();

protected:
    void OnBeforeShow(const UpgradeReason& reason) override;

private:
    friend Reflection;

    void OnUpgraded();
    /// All begins anew with the other account.
    static void ShowUpgradeSuccess();

    Ref<Label> message;
    ServerChange change;
};
