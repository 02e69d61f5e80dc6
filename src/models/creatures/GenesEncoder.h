#pragma once

#include "models/creatures/VexoBodyStructure.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A part, parsed from a text that contains its class, type, number and stage, such as "beast-horn-02-01", or
/// from the id of its ability, such as "beast-horn-14".
struct PartGene {
    CharacterClass characterClass = CharacterClass::none;
    VexoPartType type = VexoPartType::eyes;
    int index = 0;
    int stage = 0;

    /// Empty if the text has another form.
    static std::optional<PartGene> Parse(std::string_view text);
};

/// Encodes a creature's genes. The client needs this because players can replace the parts that a creature
/// was born with.
namespace GenesEncoder {

/// Returns the genes with `chosenParts` instead of the creature's own parts of the same types; if several
/// have the same type, the last one is used. Hidden genes are lost. If the creature has a part that isn't in
/// the catalogue, its genes are returned unchanged.
std::string Encode(const std::string& genes, const std::vector<std::string>& chosenParts);

std::string Write(const VexoBodyStructure& body);

} // namespace GenesEncoder
