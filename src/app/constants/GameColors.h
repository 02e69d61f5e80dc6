#pragma once

#include "app/constants/CharacterClass.h"
#include "engine/core/Math.h"

#include <string_view>

/// The colours of creature classes, and colours that are written as text in the content.
namespace GameColors {

/// The colour of the class in the style sheet; transparent black for `none`.
Color GetColor(CharacterClass characterClass);

/// Parses "#31BCEC" or the name of a colour in the style sheet; transparent black if the text is neither.
Color FromHex(std::string_view text);

} // namespace GameColors
