#pragma once

#include "engine/core/OrderedMap.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Json;

/// What is written on an ability card, whoever holds it.
struct AbilityCardInfo {
    std::string abilityId; ///< "beast-horn-02", or "slime-001" for chimeras.
    std::string cardName;
    std::string iconId;
    std::string triggerColor;
    std::string triggerText; ///< Rises from a creature when the effect begins.
    std::string description; ///< With "{p0}" and so on in the places of descParams.
    bool isTargetEnemy = false;
    int defaultEnergy = 0;
    int defaultAttack = 0;
    int defaultDefense = 0;
    std::vector<int> descParams;
    OrderedMap<std::string, std::string> tips; ///< Explanations of words in the description.
};

/// A card's id in its three parts. Its number is none when it can't be read.
struct AbilityCardId {
    std::string_view partClass;
    std::string_view partType;
    std::optional<int> number;

    /// None for the cards of chimeras, which have two parts.
    static std::optional<AbilityCardId> Parse(std::string_view cardId);
};

/// All ability cards, from the tables "card-abilities" and "card-abilities-slime", which are read with the
/// first question. Found as Locator<AbilityCardInfoDictionary>.
class AbilityCardInfoDictionary {
public:
    /// None for an unknown card. What is found stays as long as the dictionary.
    const AbilityCardInfo* GetCardInfo(const std::string& cardId);
    /// In the order of the tables.
    std::vector<const AbilityCardInfo*> GetAll();

    /// Whether it belongs to a creature rather than to a chimera.
    static bool IsVexoCard(std::string_view cardId) { return AbilityCardId::Parse(cardId).has_value(); }
    /// Whether its part has been evolved: such cards are numbered from 13 on.
    static bool IsLv2Card(std::string_view cardId);
    /// "beast-mouth-02" for "beast-mouth-14"; others as they are.
    static std::string NormalizeCard(std::string_view cardId);

private:
    /// The content may bring a table after the first questions.
    void InitIfNeeded();
    void LoadFromJson(const Json& table);

    std::size_t loadedTables = 0;
    OrderedMap<std::string, std::unique_ptr<AbilityCardInfo>> cardInfos;
};
