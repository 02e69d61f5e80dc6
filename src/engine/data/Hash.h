#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace Hash {

using Digest = std::array<std::uint8_t, 32>;

Digest Sha256(std::string_view bytes);
/// What chains hash with: the Keccak that came before SHA-3 and pads differently.
Digest Keccak256(std::string_view bytes);
/// The checksum of gzip and PNG.
std::uint32_t Crc32(std::string_view bytes);

/// In lower-case hexadecimal digits.
std::string Hex(const Digest& digest);

} // namespace Hash
