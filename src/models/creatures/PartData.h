#pragma once

#include "app/constants/CharacterClass.h"

#include <cstdint>
#include <string>
#include <string_view>

/// A part that creatures can have. Horns, mouths, backs and tails also give them a card each.
struct PartData {
    std::string partId; ///< "horn-thistle"
    CharacterClass characterClass = CharacterClass::none;
    /// Its number within the class and type. Evolved parts have 12 more.
    int partValue = 0;
    std::string specialGenes;
    std::string type;
    std::string name;
    int skin = 0; ///< 0 for the ordinary look
    int level = 1;

    /// The text key of its name.
    std::string GetNameKey() const;
    /// The id of its ability, such as "plant-horn-02".
    std::string GetAbilityId() const;
    bool IsAbility() const { return GetPartIndex() >= 0; }
    /// The index of its type in GameConstants::AbilityPartTypes; -1 for types without cards.
    int GetPartIndex() const;
    /// The collection that its skin belongs to; empty for the ordinary look.
    std::string_view GetSkinName() const;

    /// The number that stands for the part in requests to the sandbox.
    std::int64_t GetEncoded() const { return Encode(partValue); }
    /// The same for the evolved form of the part. Equals GetEncoded if the part has no card or
    /// is already evolved.
    std::int64_t GetEncodedLV2() const;

private:
    std::int64_t Encode(int value) const;
};
