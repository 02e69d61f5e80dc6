#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Component.h"

class Image;
class Label;

/// A class of creatures that a filter lets through or not: a Toggle with the class's name and sign.
class ClassCheckbox : public Component {
public:
    void SetInfo(CharacterClass characterClass, bool isOn);

    bool IsOn() const;
    void SetOn(bool isOn);

    Ref<Label> labelText;
    Ref<Image> iconImage;
    float iconSize = 36;
};
