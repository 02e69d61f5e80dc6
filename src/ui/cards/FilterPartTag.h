#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
class LayoutElement;
class Toggle;
struct PartData;

/// A part of creatures by which the player's roster can be filtered. It is as wide as its name.
class FilterPartTag : public Component {
public:
    void SetInfo(const PartData& part);

    /// What tells the layout around it how wide it is.
    LayoutElement* GetLayoutElement() const;

    bool IsOn() const;
    /// Without telling anybody.
    void SetOn(bool value);

    /// The player changed it.
    Callback<bool> onValueChange;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<Toggle> toggle;
    Ref<Image> bg;
    Ref<Image> icon;
    Ref<Label> nameText;
    /// What stands beside the name.
    float padding = 60;
};
