#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// How rare something is, as a small coloured sign.
class RarityView : public Component {
public:
    /// "Mystic", "Epic", "Rare", "Uncommon" or "Common", in any spelling. Others keep the colour that was
    /// there, and an empty text changes nothing.
    void Setup(const std::string& rarity);

private:
    friend Reflection;
    Ref<Image> background;
    Ref<Label> text;
};
