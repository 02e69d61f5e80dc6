#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Component.h"

class Image;
class Label;

/// Includes a class of creatures in a filter: a Toggle with the name and the symbol of the class.
class ClassCheckbox : public Component {
public:
    void SetInfo(CharacterClass characterClass, bool isOn);

    bool IsOn() const;
    void SetOn(bool isOn);

    Ref<Label> labelText;
    Ref<Image> iconImage;
    float iconSize = 36;
};
