#pragma once

#include "engine/core/Component.h"

#include <string>

class Button;
class Image;
class Label;

/// A cell that the player can pick as the answer to a captcha.
class CaptchaCellView : public Component {
public:
    void SetText(const std::string& caption);
    Button* GetButton() const { return button; }
    Image* GetImage() const { return image; }

private:
    friend Reflection;

    Ref<Label> text;
    Ref<Button> button;
    Ref<Image> image;
};
