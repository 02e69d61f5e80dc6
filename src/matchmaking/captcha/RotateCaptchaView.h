#pragma once

#include "matchmaking/captcha/CaptchaBehavior.h"
#include "matchmaking/captcha/CaptchaViewData.h"
#include "ui/framework/ViewOf.h"

#include <optional>

class LocalizedText;
class RawImage;
class Texture;

/// Asks for a proof that a person is playing: a picture lies askew and is to be turned upright. Whoever shows
/// the view gets the angle and lets a server judge it:
///
///     UIManager::Instance()->Show(ViewNames::RotateCaptcha,
///                                 {.layerType = LayerType::Toast,
///                                  .initData = CaptchaViewData{image, {this, &LoginPanel::SubmitCaptcha}}});
///
/// Without a picture to turn it says so and goes, and nobody is told an angle.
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
    /// Where the pointer is, as a share of the puzzle's area.
    Vec2 GetPointer() const;

    // The buttons
    void OnRotateStep(int steps);
    void OnSubmit();

    Ref<RawImage> puzzleImage;
    Ref<RectTransform> mainArea;
    Ref<SceneObject> failedHolder;
    Ref<LocalizedText> failedText;

    CaptchaViewData viewData;
    /// Only while there is a puzzle to solve.
    std::optional<CaptchaBehavior> captchaBehavior;
    /// By how many steps the picture is turned, whole turns included.
    int rotType = 0;
};
