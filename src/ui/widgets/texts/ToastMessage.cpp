/*
 * Fills a toast with its icon and message, then plays one sequence that slides it in, waits, fades
 * it out and hides it. The text is set before it is measured, and both happen before Play, which
 * derives the waiting time from the laid-out text.
 */
#include "ui/widgets/texts/ToastMessage.h"

#include "engine/animation/TweenSequence.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <algorithm>

REFLECT(ToastMessage, BaseUIView) {
    FIELDS(window, iconHolder, iconImage, messageText, maxWidth, way);
}

/// How many seconds it takes to read a text comfortably. Counts the characters on screen, since the label's
/// own text may be a localization key.
static float ReadingTime(Label& text) {
    // 20 characters give 1.5 + 1 = 2.5 seconds. From 110 characters on, the limit of 7 applies.
    return std::min(1.5f + 0.05f * static_cast<float>(text.GetLayout().Text().size()), 7.0f);
}

void ToastMessage::OnBeforeShow(const ToastMessageData& toast) {
    SetIcon(toast.iconSprite);
    messageText->SetText(toast.msg);
    FitText();
    Play();
}

void ToastMessage::SetIcon(const std::shared_ptr<const Sprite>& sprite) {
    iconHolder->GetObject()->SetActive(sprite != nullptr);
    if (!sprite) return;
    iconImage->SetSprite(sprite);
    const float height = 0.8f * iconHolder->GetSize().y;
    // Keeps the sprite's proportions: in a holder 50 high, a 200 x 100 sprite becomes 80 x 40.
    iconImage->GetRectTransform()->SetSize({height * sprite->rect.width / sprite->rect.height, height});
}

void ToastMessage::FitText() {
    // Rounded up, since a width that is a fraction too small would wrap the last word.
    const float width = std::min(std::ceil(messageText->GetPreferredSize(0)), maxWidth);
    LayoutElement::Of(*messageText->GetObject()).SetPreferredSize(0, width);
}

void ToastMessage::Play() {
    // A sequence left from an earlier toast would otherwise go on and hide this one.
    Tween::StopAll(this);
    auto* group = window->GetComponent<CanvasGroup>();
    group->SetAlpha(0);
    window->SetAnchoredPosition({0, way});
    TweenSequence(this)
        .Append(Tween::MoveAnchoredTo(window, {0, 0}, 0.3f).Ease(Ease::OutBack))
        .Join(Tween::FadeTo(group, 1, 0.2f))
        .Wait(ReadingTime(*messageText))
        .Append(Tween::FadeTo(group, 0, 0.3f))
        .Call(this, [this] { Hide(); })
        .Unscaled();
}
