#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Component.h"

class Image;
class Label;
class Toggle;

/// A class that a new player can choose, with its strengths.
class ChooseClassCell : public Component {
public:
    void Setup(CharacterClass newClass);
    CharacterClass GetClass() const { return characterClass; }

    bool IsSelected() const;
    void SetInteractable(bool value);

    /// The player has selected or deselected the class.
    Event<const ChooseClassCell&> onToggleChanged;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<Image> imageClass;
    Ref<Label> textClass;
    Ref<Label> textStrong;
    Ref<Toggle> toggle;
    CharacterClass characterClass = CharacterClass::none;
};
