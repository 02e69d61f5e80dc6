#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace Hash {

using Digest = std::array<std::uint8_t, 32>;

Digest Sha256(std::string_view bytes);
/// The variant of Keccak that blockchains use. It is older than SHA-3, which pads its input differently.
Digest Keccak256(std::string_view bytes);
/// The checksum that gzip and PNG use.
std::uint32_t Crc32(std::string_view bytes);

/// Returns lower-case hexadecimal digits.
std::string Hex(const Digest& digest);

} // namespace Hash
