#pragma once

#include <string>

/// The class of a card. The numbers differ from those of CharacterClass.
enum class CardClass {
    None,
    BeastAbility,
    BugAbility,
    BirdAbility,
    PlantAbility,
    AquaticAbility,
    ReptileAbility,
    NoneAbility, ///< an ability without a class, as chimeras have
    ActionItem
};

enum class CardPart { None, AbilityMouth, AbilityHorn, AbilityBack, AbilityTail, ItemPotion, ItemReposition };

/// A card as widgets show it: an AbilityCardData or an ActionItemCardData.
struct ICardInfo {
    virtual ~ICardInfo() = default;

    /// Whether the two cards strengthen each other if they are played together.
    bool IsChainCard(const ICardInfo& other) const;

    std::string uniqueId; ///< distinguishes copies of a card
    int energy = 0;       ///< what it costs to play
    std::string cardName;
    std::string cardSymbol; ///< the icon of its effect
    std::string cardDescription;
    std::string vexoId; ///< the creature that owns it
    CardClass cardClass = CardClass::None;
    CardPart cardPart = CardPart::None;
    std::string cardSprite; ///< for instance "beast-horn-02"; identifies the card in all tables
    bool isDisabled = false;
};

/// A card that is played on a creature, such as a potion.
struct ActionItemCardData : ICardInfo {
    ActionItemCardData(std::string uniqueId, std::string vexoId, std::string itemType, int itemValue);

    std::string itemType;
    int itemValue = 0;
};

/// Widgets use these to decide how to draw a card. `card` may be null.
namespace CardUtils {

/// Whether only the card's back can be shown.
bool IsDummyCard(const ICardInfo* card);
bool IsAbilityCard(const ICardInfo* card);
bool IsActionItemCard(const ICardInfo* card);

} // namespace CardUtils
