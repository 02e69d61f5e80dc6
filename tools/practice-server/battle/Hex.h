#pragma once

#include <string>
#include <string_view>

/// Bytes as digits, for where only texts may stand.
namespace Hex {

std::string Encode(std::string_view bytes);
std::string Decode(std::string_view digits);

} // namespace Hex
