#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace Gzip {

std::string Pack(std::string_view bytes);

/// None when the bytes are damaged or cut short, or would unpack to more than `limit` bytes.
std::optional<std::string> Unpack(std::string_view bytes, std::size_t limit = 256u << 20);

} // namespace Gzip
