#pragma once

#include "engine/data/WideInt.h"
#include "models/creatures/BaseStats.h"
#include "models/creatures/VexoBodyStructure.h"

#include <string>
#include <string_view>
#include <vector>

/// Genes are one number of 512 binary digits. Servers write it as text; 0 stands for genes that aren't known.
namespace GenesDecoder {

/// "0x" and hexadecimal digits, or a decimal number. 0 for what is neither.
WideInt ParseGenes(std::string_view text);

VexoBodyStructure GetBodyStructure(const WideInt& genes);

/// The class of the body, then that of each part.
std::vector<CharacterClass> GetClasses(const VexoBodyStructure& body);

/// How parts of a kind are numbered beyond their first stage: the grown "beast-horn-02" is "beast-horn-14".
inline constexpr int StageOffset = 12;
/// The key of a part and its card: "aquatic-back-04".
std::string GetAbilityId(CharacterClass characterClass, std::string_view type, int number);

} // namespace GenesDecoder
