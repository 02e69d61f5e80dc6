#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class Image;
class Label;
struct Sprite;

/// One face of a CommonCard. What a face lacks is passed over, and every operation gives the face back:
///
///     face.SetSprite(art).SetEnergyText("2").SetAttackText("110");
class CardLayout : public Component {
public:
    using SpritePtr = std::shared_ptr<const Sprite>;

    /// The art, as high as the face. The face is then scaled to the height that cards are designed for.
    virtual CardLayout& SetSprite(const SpritePtr& sprite);
    /// The icon of the card's effect, in its own size.
    virtual CardLayout& SetSymbol(const SpritePtr& sprite);
    /// What attack and defence stand on.
    virtual CardLayout& SetStatsBG(const SpritePtr& sprite);
    /// The border in the colours of the card's class.
    virtual CardLayout& SetFrame(const SpritePtr& sprite);
    /// Whether the card's part was evolved.
    virtual CardLayout& SetLv2(bool isLv2);
    /// Whether it can't be played.
    virtual CardLayout& SetDisable(bool isDisabled);
    virtual CardLayout& SetNameText(const std::string& text);
    virtual CardLayout& SetEnergyText(const std::string& text);
    virtual CardLayout& SetAttackText(const std::string& text);
    virtual CardLayout& SetDefenseText(const std::string& text);
    virtual CardLayout& SetDescText(const std::string& text);

    /// What is switched on and off with the face: its own object, unless told otherwise.
    Ref<RectTransform> holder;
    Ref<Image> cardSprite;
    Ref<Image> cardSymbol;
    Ref<Image> cardFrame;
    Ref<Image> attackBG;
    Ref<Image> defenseBG;
    Ref<Image> disableSlash;
    Ref<Image> lv2Tag;
    Ref<Label> nameText;
    Ref<Label> energyText;
    Ref<Label> attackText;
    Ref<Label> defenseText;
    Ref<Label> descText;

protected:
    void OnFieldsSet() override;
};
