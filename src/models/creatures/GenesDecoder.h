#pragma once

#include "engine/data/WideInt.h"
#include "models/creatures/BaseStats.h"
#include "models/creatures/VexoBodyStructure.h"

#include <string>
#include <string_view>
#include <vector>

/// Reads a creature's genes, a number of 512 bits that servers send as text. 0 means unknown genes.
namespace GenesDecoder {

/// Parses a hex number, with or without "0x", or a decimal one. Returns 0 if the text is neither.
WideInt ParseGenes(std::string_view text);

VexoBodyStructure GetBodyStructure(const WideInt& genes);

/// The class of the body, then that of each part.
std::vector<CharacterClass> GetClasses(const VexoBodyStructure& body);

/// Evolved parts have a number that is higher by this: "beast-horn-02" becomes "beast-horn-14".
inline constexpr int EvolvedPartOffset = 12;
/// The id of a part and its card, such as "aquatic-back-04".
std::string GetAbilityId(CharacterClass characterClass, std::string_view type, int number);

} // namespace GenesDecoder
