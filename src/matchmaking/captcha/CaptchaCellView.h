#pragma once

#include "engine/core/Component.h"

#include <string>

class Button;
class Image;
class Label;

/// One of the cells from which a player picks the answer to a captcha.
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
