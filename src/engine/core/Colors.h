#pragma once

#include "engine/core/Math.h"

#include <string>
#include <string_view>

/// Colours as texts: "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name of our own palette.
namespace Colors {

/// False, and nothing changed, when the text is no colour.
bool Read(std::string_view text, Color& color);

/// "#RRGGBBAA".
std::string Write(const Color& color);

/// Gives a colour a name for layouts and markup.
void Name(std::string name, const Color& color);

} // namespace Colors
