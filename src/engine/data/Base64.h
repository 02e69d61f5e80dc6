#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Base64 {

std::string Encode(std::string_view bytes);
/// For addresses and tokens: uses - and _, and no padding.
std::string EncodeForUrl(std::string_view bytes);

/// Accepts both alphabets, with or without padding. Returns nothing if the text is invalid.
std::optional<std::string> Decode(std::string_view text);

} // namespace Base64
