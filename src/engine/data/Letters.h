#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

/// Functions for UTF-8 text in all scripts. Servers count and cut text in UTF-16 units. Some characters, such
/// as emoji, take two of them and are never cut in half. Bytes that aren't valid UTF-8 are kept, and count as
/// one unit each.
namespace Letters {

std::string Upper(std::string_view text);
std::string Lower(std::string_view text);
/// Capitalizes the first letter of every word, and makes the others lower case.
std::string Title(std::string_view text);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

/// The length in UTF-16 units.
std::size_t Utf16Length(std::string_view text);
/// Returns up to `count` UTF-16 units, starting with number `first`. A character that is only half in this
/// range is left out.
std::string_view Utf16Substring(std::string_view text, std::size_t first, std::size_t count);
/// Returns the byte offset of the character that contains a UTF-16 unit; the text's size if there is none.
std::size_t Utf16ToByteOffset(std::string_view text, std::size_t unit);

/// Converts little-endian UTF-16. Unpaired surrogates become replacement characters.
std::string FromUtf16(std::string_view bytes);

/// Removes blanks and line breaks from both ends.
std::string_view Trim(std::string_view text);
/// Splits a text at each `mark`. Parts may be empty, so there is always one more than there are marks.
std::vector<std::string_view> Split(std::string_view text, char mark);

/// Replaces each `mark` with the text `with`. Inserted text isn't searched.
std::string Replace(std::string text, std::string_view mark, std::string_view with);

} // namespace Letters
