#pragma once

#include "app/constants/CharacterClass.h"

#include <array>

/// The types of parts, in their order in the genes.
enum class VexoPartType { eyes, mouth, ears, horn, back, tail };

/// One gene of a part.
struct VexoPartGroupStructure {
    CharacterClass characterClass = CharacterClass::none;
    int value = 0;

    bool operator==(const VexoPartGroupStructure&) const = default;
};

struct VexoPartStructure {
    static constexpr int stageCap = 2;

    /// 1 for an evolved part.
    int stage = 0;
    int reservation = 0;
    bool skinInheritAbility = false;
    /// 0 for the ordinary look.
    int skin = 0;
    /// The gene that determines the part, and two hidden ones.
    std::array<VexoPartGroupStructure, 3> groups;

    bool operator==(const VexoPartStructure&) const = default;
};

/// The contents of a creature's genes. GenesDecoder reads them, GenesEncoder writes them.
struct VexoBodyStructure {
    CharacterClass characterClass = CharacterClass::none;
    /// The first is the shape of the body.
    std::array<int, 3> body{};
    int bodySkin = 0;
    int contribution = 0;
    std::array<int, 3> primaryColors{};
    std::array<int, 3> secondaryColors{};
    /// Indexed by VexoPartType.
    std::array<VexoPartStructure, 6> parts;

    VexoPartStructure& operator[](VexoPartType type) { return parts[static_cast<std::size_t>(type)]; }
    const VexoPartStructure& operator[](VexoPartType type) const {
        return parts[static_cast<std::size_t>(type)];
    }
    bool operator==(const VexoBodyStructure&) const = default;
};
