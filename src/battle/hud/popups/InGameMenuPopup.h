#pragma once

#include "ui/framework/ViewOf.h"

class Button;

/// The menu of a running battle, in which the player can surrender. Opened with true if surrendering
/// is already allowed.
class InGameMenuPopup : public ViewOf<bool> {
public:
    // Called by the layout's button
    void OnClickSurrender();

protected:
    void OnBeforeShow(const bool& isAllowed) override;
    void OnHided() override;

private:
    friend Reflection;

    void OnSurrenderConfirmed(bool isSure);

    Ref<Button> surrenderButton;
    Ref<SceneObject> lockedSurrenderLayer; ///< says from which round on the player can surrender
    Ref<BaseUIView> surrenderQuestion;     ///< the confirmation popup, which closes with the menu
};
