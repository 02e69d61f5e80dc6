#pragma once

#include <memory>
#include <string>

class AbilityCardData;
class CardLayout;
struct AbilityCardInfo;
struct Sprite;

/// What the front of an ability card looks like. To show it on a layout: CardFace(card).ShowOn(layout).
class CardFace {
public:
    /// A card with its current numbers in a battle.
    explicit CardFace(const AbilityCardData& card);
    /// An ability in general, at level 1.
    explicit CardFace(const AbilityCardInfo& info);

    /// Small cards have different pictures.
    void ShowOn(CardLayout& layout, bool isSmall = false) const;
    /// Null if the content has no picture for it.
    std::shared_ptr<const Sprite> FindArt(bool isSmall) const;
    /// A localization key, or the card's English name if there is no such text.
    std::string GetName() const;

private:
    std::string abilityId;
    std::string iconId;
    int energy = 0;
    int attack = 0;
    int defense = 0;
    const AbilityCardInfo* info = nullptr;
    int level = 1;
    bool isDisabled = false;
};
