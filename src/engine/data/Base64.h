#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Base64 {

std::string Encode(std::string_view bytes);
/// For addresses and tokens: with - and _, without padding.
std::string EncodeForUrl(std::string_view bytes);

/// Reads both alphabets, with or without padding. None when the text is neither.
std::optional<std::string> Decode(std::string_view text);

} // namespace Base64
