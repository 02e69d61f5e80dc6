/*
 * Shows a rotated picture, turns it in steps of 30 degrees and hands the final angle to the
 * caller. OnBeforeShow clears what an earlier puzzle left, and OnShown decodes the new picture and
 * creates captchaBehavior, which marks the puzzle as solvable: without it, frames, turns and
 * submissions are ignored. It's fed with pointer positions until OnSubmit, which sends its record
 * to the server as a tracking event.
 */
#include "matchmaking/captcha/RotateCaptchaView.h"

#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Base64.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Input.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/RawImage.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"
#include "store/GameServerAPI.h"
#include "store/actions/TrackingActions.h"
#include "ui/framework/ToastHelper.h"

REFLECT(RotateCaptchaView, BaseUIView) {
    FIELDS(puzzleImage, mainArea, failedHolder, failedText);
    METHODS(OnRotateStep, OnSubmit);
}

static constexpr int deltaAngle = 30;
static constexpr int maxRotateStep = 360 / deltaAngle;

/// Returns null if the text holds no picture, or one too large for a puzzle.
static std::shared_ptr<Texture> DecodePicture(std::string_view text) {
    constexpr float maxSide = 2048;
    // Anything up to the last comma, such as the head of a data URL, is dropped. Without a comma,
    // rfind gives npos, and npos + 1 wraps to 0, so that the whole text is decoded.
    const auto bytes = Base64::Decode(text.substr(text.rfind(',') + 1));
    const auto size = bytes ? Picture::ReadSize(*bytes) : std::nullopt;
    // Checked before the decoding, so that no memory is spent on the pixels of an oversized
    // picture.
    if (!size || std::max(size->x, size->y) > maxSide) return nullptr;
    auto picture = Picture::Decode(*bytes, "The captcha");
    return picture ? Texture::Create(std::move(*picture)) : nullptr;
}

void RotateCaptchaView::OnBeforeShow(const CaptchaViewData& data) {
    captchaBehavior.reset();
    SetPicture(nullptr);
    viewData = data;
    ShowRemaining(data.Remain);
}

void RotateCaptchaView::OnShown() {
    const auto picture = DecodePicture(viewData.ImageBase64);
    if (!picture) {
        ToastHelper::Show(LocText::Get("locid.captcha.missing"));
        constexpr double delay = 1; // seconds
        return Hide(ViewTransitionType::Active, delay);
    }
    SetPicture(picture);
    captchaBehavior.emplace(viewData.ImageBase64);
}

void RotateCaptchaView::OnHided() {
    captchaBehavior.reset();
    SetPicture(nullptr);
}

void RotateCaptchaView::SetPicture(const std::shared_ptr<Texture>& picture) {
    rotType = 0;
    Tween::StopAll(puzzleImage);
    puzzleImage->GetTransform()->SetLocalRotation(0);
    puzzleImage->SetTexture(picture);
    puzzleImage->SetEnabled(picture != nullptr);
}

void RotateCaptchaView::ShowRemaining(int remain) {
    // With 3 or more left, the warning is hidden; 2 is named in the text, and lower values get a
    // text without a number.
    failedHolder->SetActive(remain <= 2);
    if (remain == 2) {
        failedText->SetLocalization("locid.captcha.slider.ban.after.multi", {remain});
    } else if (remain < 2) {
        failedText->SetLocalization("locid.captcha.slider.ban.after.1");
    }
}

Vec2 RotateCaptchaView::GetPointer() const {
    const PointerEvent pointer{.position = Input::GetPointer()};
    return (pointer.GetPositionIn(*mainArea) - mainArea->GetRect().Center()) / mainArea->GetSize();
}

void RotateCaptchaView::OnFrame() {
    if (captchaBehavior) captchaBehavior->OnFrame(Clock::UnscaledDelta(), GetPointer());
}

void RotateCaptchaView::OnRotateStep(int steps) {
    if (!captchaBehavior) return;
    rotType += steps;
    Tween::StopAll(puzzleImage);
    // The target is computed from rotType, not from the picture's current rotation, so quick
    // clicks lose nothing: two steps during a turn still end at 60 degrees.
    Tween::RotateTo(puzzleImage, static_cast<float>(rotType * deltaAngle), 0.2f);
    captchaBehavior->OnClick(GetPointer());
}

void RotateCaptchaView::OnSubmit() {
    if (!captchaBehavior) return;
    // Copied first, since onCompleted may immediately show the next puzzle in this view.
    const std::string record = captchaBehavior->ToText();
    const Callback<int> onCompleted = viewData.OnCompleled;
    // After turns in the other direction, `rotType` is negative, but the angle mustn't be.
    const int steps = (rotType % maxRotateStep + maxRotateStep) % maxRotateStep;
    // A rotType of -1 gives 11 steps and 330 degrees; 14 gives 2 steps and 60 degrees.
    const int angle = steps * deltaAngle;
    captchaBehavior.reset();

    Hide();
    onCompleted(angle);
    GameServerAPI::Dispatch(TrackingActions::TrackEvents("ravodiv_mouse_tracking", record));
}
