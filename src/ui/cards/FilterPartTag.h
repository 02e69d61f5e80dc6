#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
class LayoutElement;
class Toggle;
struct PartData;

/// A toggle that filters the player's roster by a part of the creatures. Its width adapts to the part's name.
class FilterPartTag : public Component {
public:
    void SetInfo(const PartData& part);

    /// Returns the element that tells the surrounding layout this tag's width.
    LayoutElement* GetLayoutElement() const;

    bool IsOn() const;
    /// Doesn't call onValueChange.
    void SetOn(bool value);

    /// The player has tapped the tag.
    Callback<bool> onValueChange;

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<Toggle> toggle;
    Ref<Image> bg;
    Ref<Image> icon;
    Ref<Label> nameText;
    /// The width of the tag without the name.
    float padding = 60;
};
