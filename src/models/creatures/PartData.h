#pragma once

#include "app/constants/CharacterClass.h"

#include <cstdint>
#include <string>
#include <string_view>

/// A part that creatures can have. Horns, mouths, backs and tails also give them a card each.
struct PartData {
    std::string partId; ///< "horn-thistle"
    CharacterClass characterClass = CharacterClass::none;
    /// Its number within the class and type; a grown one has 12 more.
    int partValue = 0;
    std::string specialGenes;
    std::string type;
    std::string name;
    int skin = 0; ///< 0 for the ordinary look
    int level = 1;

    /// The key of its name in the player's language.
    std::string GetNameKey() const;
    /// "plant-horn-02"
    std::string GetAbilityId() const;
    bool IsAbility() const { return GetPartIndex() >= 0; }
    /// Among the parts with cards; -1 for others.
    int GetPartIndex() const;
    /// The collection that its look belongs to; empty for the ordinary one.
    std::string_view GetSkinName() const;

    /// As the sandbox takes parts.
    std::int64_t GetEncoded() const { return Encode(partValue); }
    /// The same, grown if it has a card.
    std::int64_t GetEncodedLV2() const;

private:
    std::int64_t Encode(int value) const;
};
