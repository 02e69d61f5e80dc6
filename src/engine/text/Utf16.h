#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Texts are stored as UTF-8, but positions in them count 16-bit units. The text classes therefore convert a
/// text to UTF-16 once and count there. A cluster is what readers see as one character: a letter with its
/// accents, or a whole emoji.
namespace Utf16 {

/// Invalid bytes become U+FFFD.
std::u16string From(std::string_view utf8);
void Append(std::u16string& units, std::string_view utf8);
void Append(std::u16string& units, char32_t character);
std::string ToUtf8(std::u16string_view units);
void ToUtf8(std::u16string_view units, std::string& result);

/// Returns the code point at `index` and moves `index` behind it. Unpaired surrogates become U+FFFD.
char32_t Next(std::u16string_view units, size_t& index);

/// Sets `starts` to 1 for each unit at which a cluster starts, and to 0 for all others.
void FindClusters(std::u16string_view units, std::vector<uint8_t>& starts);

} // namespace Utf16
