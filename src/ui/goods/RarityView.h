#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// A small coloured label that says how rare something is.
class RarityView : public Component {
public:
    /// `rarity` is "Mystic", "Epic", "Rare", "Uncommon" or "Common", in upper or lower case. Other words
    /// don't change the label's colour, and an empty text hides the label.
    void Setup(const std::string& rarity);

private:
    friend Reflection;
    Ref<Image> background;
    Ref<Label> text;
};
