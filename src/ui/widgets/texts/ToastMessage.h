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
    /// Shown to the left of the message; may be null.
    std::shared_ptr<const Sprite> iconSprite;
};

/// A message that slides in, stays long enough to be read, and disappears. ToastHelper shows simple ones,
/// which have no icon.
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
    /// Wider texts are wrapped.
    float maxWidth = 1100;
    /// How far above its final position it starts; negative if it starts below.
    float way = -40;
};
