#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class Image;
class Label;
struct Sprite;

/// One face of a CommonCard. The setters ignore parts that the layout lacks, and return the face:
///
///     face.SetSprite(art).SetEnergyText("2").SetAttackText("110");
class CardLayout : public Component {
public:
    using SpritePtr = std::shared_ptr<const Sprite>;

    /// Sets the art and makes it as high as the face. Also scales the face to CardBaseDesignHeight.
    virtual CardLayout& SetSprite(const SpritePtr& sprite);
    /// Sets the icon of the card's effect, which keeps its own size.
    virtual CardLayout& SetSymbol(const SpritePtr& sprite);
    /// Sets the background of the numbers for attack and defence.
    virtual CardLayout& SetStatsBG(const SpritePtr& sprite);
    /// Sets the border, which has the colours of the card's class.
    virtual CardLayout& SetFrame(const SpritePtr& sprite);
    /// Marks the card of an evolved part.
    virtual CardLayout& SetLv2(bool isLv2);
    /// Marks a card that can't be played.
    virtual CardLayout& SetDisable(bool isDisabled);
    virtual CardLayout& SetNameText(const std::string& text);
    virtual CardLayout& SetEnergyText(const std::string& text);
    virtual CardLayout& SetAttackText(const std::string& text);
    virtual CardLayout& SetDefenseText(const std::string& text);
    virtual CardLayout& SetDescText(const std::string& text);

    /// The object that is activated to show the face. By default, the face's own.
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
