#pragma once

#include "startup/login/DevViewData.h"
#include "ui/framework/ViewOf.h"

#include <string>

class InputField;
class RawImage;
class ReadQRCode;

/// Lets developers choose the environment. It goes on by itself with the one that they chose last, unless
/// they begin to choose again within two seconds:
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

    // The buttons
    void Select(const std::string& environment);
    void Scan();
    void OnConfirmButtonClicked();

    void OnTokenRead(const std::string& token);

    Routine ConfirmSoon();
    /// There is another choice to make.
    void Stay();

    /// Each is named like its environment. That of the present one can't be pressed.
    Ref<SceneObject> environments;
    /// Where a token for production can be given.
    Ref<SceneObject> tokenLayer;
    Ref<InputField> tokenInput;
    /// A token may also be held before the camera.
    Ref<ReadQRCode> scanner;
    Ref<RawImage> cameraImage;

    DevViewData viewData;
    std::string env;
    RoutineHandle confirming;
};
