#pragma once

#include "models/creatures/VexoBodyStructure.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A part as texts name it: "beast-horn-02-01", or by its ability, "beast-horn-14".
struct PartGene {
    CharacterClass characterClass = CharacterClass::none;
    VexoPartType type = VexoPartType::eyes;
    int index = 0;
    int stage = 0;

    /// None for another text.
    static std::optional<PartGene> Parse(std::string_view text);
};

/// Writes genes, since a player may fight with other parts than a creature was born with.
namespace GenesEncoder {

/// The genes with these parts in place of its own; a later one of a kind replaces an earlier one. Only what
/// the creature shows is kept, not what it carries besides. A creature with a part that the catalogue doesn't
/// know keeps its genes as they are.
std::string Encode(const std::string& genes, const std::vector<std::string>& chosenParts);

std::string Write(const VexoBodyStructure& body);

} // namespace GenesEncoder
