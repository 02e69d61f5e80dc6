#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

/// Letters of all scripts in UTF-8 texts. Servers count and cut texts in 16-bit units, of which letters such
/// as emoji take a pair; a pair is never cut. Bytes that are no UTF-8 are kept and count as one unit each.
namespace Letters {

std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
/// Every word with a capital and the rest in lower case.
std::string Title(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

/// The length in 16-bit units.
std::size_t Utf16Length(std::string_view text);
/// Up to `count` 16-bit units from the unit `first` on; a pair that sticks out on either side is left out.
std::string_view Cut16(std::string_view text, std::size_t first, std::size_t count);
/// The byte at which the 16-bit unit begins, or the letter whose second half it is; the text's size behind
/// it.
std::size_t Utf16ToByteOffset(std::string_view text, std::size_t unit);

/// From little-endian UTF-16 bytes. Half pairs become replacement characters.
std::string FromUtf16(std::string_view bytes);

/// Without blanks and line breaks on both sides.
std::string_view Trim(std::string_view text);
/// What stands between the marks, also where that is nothing: always one more than there are marks.
std::vector<std::string_view> Split(std::string_view text, char mark);

/// With every `mark` replaced. What takes its place isn't searched again.
std::string Replace(std::string text, std::string_view mark, std::string_view with);

} // namespace Letters
