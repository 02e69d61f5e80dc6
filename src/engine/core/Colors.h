#pragma once

#include "engine/core/Math.h"

#include <string>
#include <string_view>

/// Colours as text: "#RGB", "#RGBA", "#RRGGBB", "#RRGGBBAA" or a name such as "white".
namespace Colors {

/// Returns false and leaves `color` unchanged if the text isn't a colour.
bool Read(std::string_view text, Color& color);

/// Returns "#RRGGBBAA".
std::string Write(const Color& color);

/// Defines a named colour for layouts and markup.
void Name(std::string name, const Color& color);

} // namespace Colors
