#pragma once

#include "ui/framework/ViewOf.h"

#include <memory>
#include <string>

class Image;
class Label;
class RectTransform;
struct Sprite;

/// What a ToastMessage shows.
struct ToastMessageData {
    std::string msg;
    /// Left of the message; it may be none.
    std::shared_ptr<const Sprite> iconSprite;
};

/// A message that comes in, stays long enough to be read, and goes. ToastHelper shows those without a
/// picture.
class ToastMessage : public ViewOf<ToastMessageData> {
protected:
    void OnBeforeShow(const ToastMessageData& toast) override;

private:
    friend Reflection;

    void SetIcon(const std::shared_ptr<const Sprite>& sprite);
    void FitText();
    void Play();

    Ref<RectTransform> window;
    Ref<RectTransform> iconHolder;
    Ref<Image> iconImage;
    Ref<Label> messageText;
    /// Longer texts take several lines.
    float maxWidth = 1100;
    /// From where it comes, above or below its place.
    float way = -40;
};
