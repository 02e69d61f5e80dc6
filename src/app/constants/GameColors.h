#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Math.h"

#include <string_view>

/// Colours as data: of the creature classes, and written in content.
namespace GameColors {

/// As the style sheet has it; transparent black for `none`.
Color GetColor(CharacterClass characterClass);

/// Of a text such as "#31BCEC", or a name of the style sheet; transparent black when it is no colour.
Color FromHex(std::string_view text);

} // namespace GameColors
