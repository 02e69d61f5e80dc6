#pragma once

#include "ui/framework/ViewOf.h"

class Button;

/// The menu over a running battle, from which its player can give up. It is shown with whether he may do so
/// by now.
class InGameMenuPopup : public ViewOf<bool> {
public:
    // For the layout's button
    void OnClickSurrender();

protected:
    void OnBeforeShow(const bool& isAllowed) override;
    void OnHided() override;

private:
    friend Reflection;

    void OnSurrenderConfirmed(bool isSure);

    Ref<Button> surrenderButton;
    Ref<SceneObject> lockedSurrenderLayer; ///< says when it will be possible
    Ref<BaseUIView> surrenderQuestion;     ///< whether he is sure; it goes with the menu
};
