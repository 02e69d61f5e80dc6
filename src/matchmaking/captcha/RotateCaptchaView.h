#pragma once

#include "matchmaking/captcha/CaptchaBehavior.h"
#include "matchmaking/captcha/CaptchaViewData.h"
#include "ui/framework/ViewOf.h"

#include <optional>

class LocalizedText;
class RawImage;
class Texture;

/// A captcha: the player has to turn a rotated picture upright. The view only reports the angle; the caller
/// sends it to a server, which checks it:
///
///     UIManager::Instance()->Show(ViewNames::RotateCaptcha,
///                                 {.layerType = LayerType::Toast,
///                                  .initData = CaptchaViewData{image, {this, &LoginPanel::SubmitCaptcha}}});
///
/// If there's no valid picture, the view says so and closes without reporting an angle.
class RotateCaptchaView : public ViewOf<CaptchaViewData> {
protected:
    void OnBeforeShow(const CaptchaViewData& data) override;
    void OnShown() override;
    void OnFrame() override;
    void OnHided() override;

private:
    friend Reflection;

    void SetPicture(const std::shared_ptr<Texture>& picture);
    void ShowRemaining(int remain);
    /// The pointer's position relative to the centre of the puzzle's area, as a fraction of its size.
    Vec2 GetPointer() const;

    // Called by the layout's buttons
    void OnRotateStep(int steps);
    void OnSubmit();

    Ref<RawImage> puzzleImage;
    Ref<RectTransform> mainArea;
    Ref<SceneObject> failedHolder;
    Ref<LocalizedText> failedText;

    CaptchaViewData viewData;
    /// Set only while there is a puzzle to solve.
    std::optional<CaptchaBehavior> captchaBehavior;
    /// Number of steps by which the picture is turned, including full turns.
    int rotType = 0;
};
