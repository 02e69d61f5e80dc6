#pragma once

#include "engine/core/OrderedMap.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Json;

/// The texts and default values of an ability card, independent of its owner.
struct AbilityCardInfo {
    std::string abilityId; ///< "beast-horn-02", or "slime-001" for chimeras
    std::string cardName;
    std::string iconId;
    std::string triggerColor;
    std::string triggerText; ///< floats up from the creature when the effect starts
    std::string description; ///< with placeholders such as "{p0}" for descParams
    bool isTargetEnemy = false;
    int defaultEnergy = 0;
    int defaultAttack = 0;
    int defaultDefense = 0;
    std::vector<int> descParams;
    OrderedMap<std::string, std::string> tips; ///< explanations of words in the description
};

/// The three parts of a card's ID. `number` is empty if it isn't a number.
struct AbilityCardId {
    std::string_view partClass;
    std::string_view partType;
    std::optional<int> number;

    /// Returns an empty optional for the cards of chimeras, whose IDs have two parts.
    static std::optional<AbilityCardId> Parse(std::string_view cardId);
};

/// All ability cards, from the tables "card-abilities" and "card-abilities-slime", which are loaded on first
/// use. Available as Locator<AbilityCardInfoDictionary>.
class AbilityCardInfoDictionary {
public:
    /// Null for an unknown card. The pointer stays valid as long as the dictionary exists.
    const AbilityCardInfo* GetCardInfo(const std::string& cardId);
    /// In the order of the tables.
    std::vector<const AbilityCardInfo*> GetAll();

    /// Whether the card belongs to a creature, not to a chimera.
    static bool IsVexoCard(std::string_view cardId) { return AbilityCardId::Parse(cardId).has_value(); }
    /// Whether the card's part is evolved. Such cards have numbers above 12.
    static bool IsLv2Card(std::string_view cardId);
    /// The card of the original part: "beast-mouth-02" for "beast-mouth-14". Returns other IDs unchanged.
    static std::string NormalizeCard(std::string_view cardId);

private:
    /// Loads the tables that are still missing, since content packs may add them later.
    void InitIfNeeded();
    void LoadFromJson(const Json& table);

    std::size_t loadedTables = 0;
    OrderedMap<std::string, std::unique_ptr<AbilityCardInfo>> cardInfos;
};
