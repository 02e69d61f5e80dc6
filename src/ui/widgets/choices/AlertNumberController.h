#pragma once

#include "engine/core/Component.h"

class Image;
class Label;

/// A badge with a number: the picture on its own object and the text below it that is called "Text".
class AlertNumberController : public Component {
public:
    Image* GetBgImage() const { return bgImage; }
    Label* GetNumberText() const { return numberText; }

protected:
    void OnCreated() override;

private:
    Ref<Image> bgImage;
    Ref<Label> numberText;
};
