#pragma once

#include <string>
#include <string_view>

/// Bytes as digits, for where only texts may stand.
namespace Hex {

std::string Write(std::string_view bytes);
std::string Read(std::string_view digits);

} // namespace Hex
