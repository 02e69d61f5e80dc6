#pragma once

#include "app/constants/CharacterClass.h"

#include <string>
#include <vector>

/// A creature as its genes make it.
struct VexoData {
    int id = 0;
    std::string genes;
    CharacterClass characterClass = CharacterClass::none;
    /// The numbers of its parts; -1 for one that the client doesn't know.
    std::vector<int> partIds;
    int hp = 0;
    int speed = 0;
    int skill = 0;
    int morale = 0;

    int GetTotalPart() const { return static_cast<int>(partIds.size()); }
    /// -1 when there is none.
    int GetPartIdAt(int index) const {
        return index >= 0 && index < GetTotalPart() ? partIds[static_cast<std::size_t>(index)] : -1;
    }
};
