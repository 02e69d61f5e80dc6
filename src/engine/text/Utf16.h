#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Texts travel as UTF-8, but positions in them are counted in 16-bit units: the text classes turn a text
/// into units once and count there. A cluster is what a reader takes for one character: a letter with its
/// accents, a whole emoji.
namespace Utf16 {

/// Broken bytes become U+FFFD.
std::u16string From(std::string_view utf8);
void Append(std::u16string& units, std::string_view utf8);
void Append(std::u16string& units, char32_t character);
std::string ToUtf8(std::u16string_view units);
void ToUtf8(std::u16string_view units, std::string& result);

/// The character at `index`, which moves behind it; half a pair reads as U+FFFD.
char32_t Next(std::u16string_view units, size_t& index);

/// Marks for every unit whether a cluster starts there: 1 or 0.
void FindClusters(std::u16string_view units, std::vector<uint8_t>& starts);

} // namespace Utf16
