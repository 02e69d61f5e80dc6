#pragma once

#include "startup/login/DevViewData.h"
#include "ui/framework/ViewOf.h"

#include <string>

class InputField;
class RawImage;
class ReadQRCode;

/// Lets developers choose the environment. The one that was chosen last time is selected, and confirmed
/// automatically after two seconds unless the developer touches a control first:
///
///     UIManager::Instance()->Show(ViewNames::DevView,
///                                 {.initData = DevViewData{{this, &SplashController::OnDevViewConfirmed}},
///                                  .tapFaderToClose = false});
class DevView : public ViewOf<DevViewData> {
protected:
    void OnBeforeShow(const DevViewData& data) override;
    void OnShown() override;
    bool OnBack() override;

private:
    friend Reflection;

    // For the layout's buttons
    void Select(const std::string& environment);
    void Scan();
    void OnConfirmButtonClicked();

    void OnTokenRead(const std::string& token);

    Routine ConfirmSoon();
    /// Cancels the automatic confirmation.
    void Stay();

    /// Buttons that are named after their environments. The current one is disabled.
    Ref<SceneObject> environments;
    /// Contains the input for a token; visible only for production.
    Ref<SceneObject> tokenLayer;
    Ref<InputField> tokenInput;
    /// Reads the token from a QR code instead.
    Ref<ReadQRCode> scanner;
    Ref<RawImage> cameraImage;

    DevViewData viewData;
    std::string env;
    RoutineHandle confirming;
};
