#pragma once

#include <string>

/// What a card is; the classes of creatures have numbers of their own.
enum class CardClass {
    None,
    BeastAbility,
    BugAbility,
    BirdAbility,
    PlantAbility,
    AquaticAbility,
    ReptileAbility,
    NoneAbility, ///< An ability without class, as chimeras have.
    ActionItem
};

enum class CardPart { None, AbilityMouth, AbilityHorn, AbilityBack, AbilityTail, ItemPotion, ItemReposition };

/// A card as widgets show it: an AbilityCardData or an ActionItemCardData.
struct ICardInfo {
    virtual ~ICardInfo() = default;

    /// Two such cards that are played together strengthen each other.
    bool IsChainCard(const ICardInfo& other) const;

    std::string uniqueId; ///< Tells copies apart.
    int energy = 0;       ///< Its price.
    std::string cardName;
    std::string cardSymbol; ///< The icon of its effect.
    std::string cardDescription;
    std::string vexoId; ///< The creature that owns it.
    CardClass cardClass = CardClass::None;
    CardPart cardPart = CardPart::None;
    std::string cardSprite; ///< "beast-horn-02"; the key to everything else that is known of it.
    bool isDisabled = false;
};

/// A card that is played on a creature, such as a potion.
struct ActionItemCardData : ICardInfo {
    ActionItemCardData(std::string uniqueId, std::string vexoId, std::string itemType, int itemValue);

    std::string itemType;
    int itemValue = 0;
};

/// By which a widget decides how to draw a card, which may be none.
namespace CardUtils {

/// There is nothing to see but its back.
bool IsDummyCard(const ICardInfo* card);
bool IsAbilityCard(const ICardInfo* card);
bool IsActionItemCard(const ICardInfo* card);

} // namespace CardUtils
