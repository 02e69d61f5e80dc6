#pragma once

#include "startup/login/DevViewData.h"
#include "ui/framework/BaseUIView.h"

#include <string>

class Button;
class InputField;

/// Shows developers the environment that they chose last, and goes on with it by itself in the next frame:
///
///     UIManager::Instance()->Show(ViewNames::DevView,
///                                 {.initData = DevViewData{{this, &SplashController::OnDevViewConfirmed}},
///                                  .tapFaderToClose = false});
class DevView : public BaseUIView {
protected:
    void OnBeforeShow(const Any& data) override;
    void OnFirstFrame() override;

private:
    friend Reflection;

    // The buttons
    void Select(const std::string& environment);
    void OnConfirmButtonClicked();

    Routine ConfirmSoon();

    /// Each is named like its environment. That of the present one can't be pressed.
    Ref<SceneObject> environments;
    /// Where a token for production can be given.
    Ref<SceneObject> tokenLayer;
    Ref<InputField> tokenInput;

    DevViewData viewData;
    std::string env;
};
