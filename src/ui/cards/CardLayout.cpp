/*
 * Fills the front of a card with pictures, texts and marks. Each setter changes its own part and
 * returns the layout, so that CardFace::ShowOn can chain them. The parts are optional, as layouts
 * differ. SetSprite does more than the others, since it also scales the whole holder.
 */
#include "ui/cards/CardLayout.h"

#include "app/constants/GameConstants.h"
#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

REFLECT(CardLayout, Component) {
    OPTIONAL(holder, cardSprite, cardSymbol, cardFrame, attackBG, defenseBG, disableSlash, lv2Tag, nameText,
             energyText, attackText, defenseText, descText);
}

using namespace CommonExtensions;

void CardLayout::OnFieldsSet() {
    // SetSprite uses holder without a check, so the component's own rectangle stands in for a
    // missing one.
    if (!holder) holder = GetRectTransform();
}

CardLayout& CardLayout::SetSprite(const SpritePtr& sprite) {
    if (!cardSprite) return *this;
    constexpr float defaultAspect = 0.75f;
    const float height = holder->GetSize().y;
    // A picture of 300 by 400 gives 0.75, so in a holder 200 high it becomes 150 by 200.
    const float aspect = sprite ? sprite->rect.width / sprite->rect.height : defaultAspect;
    // Without a picture the image is hidden, but the size and scale below are still set.
    cardSprite->SetEnabled(sprite != nullptr);
    if (sprite) cardSprite->SetSprite(sprite);
    cardSprite->GetRectTransform()->SetSize({height * aspect, height});
    // The card appears at the same height in every layout.
    const float scale = GameConstants::CardBaseDesignHeight / height;
    // A holder half as high as CardBaseDesignHeight gets scale 2, one twice as high gets 0.5.
    holder->SetLocalScale({scale, scale});
    return *this;
}

CardLayout& CardLayout::SetSymbol(const SpritePtr& sprite) {
    if (!cardSymbol) return *this;
    cardSymbol->SetSprite(sprite);
    cardSymbol->SetEnabled(sprite != nullptr);
    // A symbol keeps the size of its sprite, unlike the card's picture, which is fitted to the
    // holder's height.
    if (sprite) cardSymbol->GetRectTransform()->SetSize(sprite->rect.Size());
    return *this;
}

// Attack and defence share one sprite, which CardFace chooses by the card's class.
CardLayout& CardLayout::SetStatsBG(const SpritePtr& sprite) {
    CommonExtensions::SetSprite(attackBG, sprite);
    CommonExtensions::SetSprite(defenseBG, sprite);
    return *this;
}

CardLayout& CardLayout::SetFrame(const SpritePtr& sprite) {
    CommonExtensions::SetSprite(cardFrame, sprite);
    return *this;
}

CardLayout& CardLayout::SetLv2(bool isLv2) {
    SetActive(lv2Tag, isLv2);
    return *this;
}
CardLayout& CardLayout::SetDisable(bool isDisabled) {
    SetActive(disableSlash, isDisabled);
    return *this;
}

// The text may be a localization key or a plain name, as CardFace::GetName returns either.
CardLayout& CardLayout::SetNameText(const std::string& text) {
    SetText(nameText, text);
    return *this;
}
CardLayout& CardLayout::SetEnergyText(const std::string& text) {
    SetText(energyText, text);
    return *this;
}
// Takes a text rather than a number because CardFace passes "?" for a negative attack.
CardLayout& CardLayout::SetAttackText(const std::string& text) {
    SetText(attackText, text);
    return *this;
}
CardLayout& CardLayout::SetDefenseText(const std::string& text) {
    SetText(defenseText, text);
    return *this;
}
CardLayout& CardLayout::SetDescText(const std::string& text) {
    SetText(descText, text);
    return *this;
}
