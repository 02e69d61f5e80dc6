#pragma once

#include <string>
#include <string_view>

/// Converts bytes to hexadecimal digits and back, for formats that allow only text.
namespace Hex {

std::string Encode(std::string_view bytes);
std::string Decode(std::string_view digits);

} // namespace Hex
