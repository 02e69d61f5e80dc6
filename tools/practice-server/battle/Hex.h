#pragma once

#include <string>
#include <string_view>

/// Converts bytes to hexadecimal digits and back, for where only text is allowed.
namespace Hex {

std::string Encode(std::string_view bytes);
std::string Decode(std::string_view digits);

} // namespace Hex
