#pragma once

#include <memory>
#include <string>

class AbilityCardData;
class CardLayout;
struct AbilityCardInfo;
struct Sprite;

/// What the front of an ability's card says, wherever it is shown: CardFace(card).ShowOn(layout).
class CardFace {
public:
    /// With the numbers that it has in a battle.
    explicit CardFace(const AbilityCardData& card);
    /// Whoever has it, as it is on the first level.
    explicit CardFace(const AbilityCardInfo& info);

    /// Small ones have other pictures.
    void ShowOn(CardLayout& layout, bool isSmall = false) const;
    /// None where the content has no picture.
    std::shared_ptr<const Sprite> FindArt(bool isSmall) const;
    /// A key, so that it follows the language, or the card's English name.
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
