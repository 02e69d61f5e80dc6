#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// How rare something is, as a small coloured sign.
class RarityView : public Component {
public:
    /// "Mystic", "Epic", "Rare", "Uncommon" or "Common", in any spelling. Others keep the colour that was
    /// there; an empty text hides the sign.
    void Setup(const std::string& rarity);

private:
    friend Reflection;
    Ref<Image> background;
    Ref<Label> text;
};
