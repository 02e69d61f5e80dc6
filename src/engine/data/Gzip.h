#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace Gzip {

std::string Pack(std::string_view bytes);

/// Returns nothing if the data is damaged or cut off, or if it would unpack to more than `limit` bytes.
std::optional<std::string> Unpack(std::string_view bytes, std::size_t limit = 256u << 20);

} // namespace Gzip
