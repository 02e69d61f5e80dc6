#pragma once

#include "app/constants/CharacterClass.h"

#include <array>

/// In the order in which the parts stand in the genes.
enum class VexoPartType { eyes, mouth, ears, horn, back, tail };

/// One gene of a part.
struct VexoPartGroupStructure {
    CharacterClass characterClass = CharacterClass::none;
    int value = 0;

    bool operator==(const VexoPartGroupStructure&) const = default;
};

struct VexoPartStructure {
    static constexpr int stageCap = 2;

    /// 1 for a part that has grown.
    int stage = 0;
    int reservation = 0;
    bool skinInheritAbility = false;
    /// 0 for the ordinary look.
    int skin = 0;
    /// What the part is, and two more that the creature only carries.
    std::array<VexoPartGroupStructure, 3> groups;

    bool operator==(const VexoPartStructure&) const = default;
};

/// A creature as its genes describe it. GenesDecoder reads it, GenesEncoder writes it.
struct VexoBodyStructure {
    CharacterClass characterClass = CharacterClass::none;
    /// The first is the outline of the body.
    std::array<int, 3> body{};
    int bodySkin = 0;
    int contribution = 0;
    std::array<int, 3> primaryColors{};
    std::array<int, 3> secondaryColors{};
    /// By VexoPartType.
    std::array<VexoPartStructure, 6> parts;

    VexoPartStructure& operator[](VexoPartType type) { return parts[static_cast<std::size_t>(type)]; }
    const VexoPartStructure& operator[](VexoPartType type) const {
        return parts[static_cast<std::size_t>(type)];
    }
    bool operator==(const VexoBodyStructure&) const = default;
};
