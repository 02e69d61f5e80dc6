/*
 * Changes, compares, measures and cuts UTF-8 text. The functions that depend on characters go
 * through it with Take, one code point at a time, and Map rebuilds a text with Append. In between,
 * an invalid byte travels as a negative number, so case changes leave it alone and Append can
 * restore it. Trim, Split and Replace work on bytes directly. Returned views point into the
 * caller's text, which has to outlive them.
 */
#include "engine/data/Letters.h"

#include <algorithm>
#include <cstdint>
#include <utf8proc.h>

namespace {

using Letter = utf8proc_int32_t;

constexpr Letter Replacement = 0xFFFD;

/// Removes and returns the first code point. A byte that isn't valid UTF-8 is returned as its negative value.
Letter Take(std::string_view& text) {
    Letter letter = 0;
    const auto* bytes = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
    const auto size = utf8proc_iterate(bytes, static_cast<utf8proc_ssize_t>(text.size()), &letter);
    const bool isValid = size > 0;
    // The text mustn't be empty here. Byte 0xFF gives -255. Invalid bytes are at least 0x80, so
    // the result is never 0, which is a code point.
    if (!isValid) letter = -Letter{bytes[0]}; // negative, so that Append can restore the byte
    text.remove_prefix(isValid ? static_cast<std::size_t>(size) : 1);
    return letter;
}

void Append(std::string& text, Letter letter) {
    if (letter < 0) {
        text += static_cast<char>(-letter);
        return;
    }
    utf8proc_uint8_t bytes[4];
    const auto size = utf8proc_encode_char(letter, bytes);
    text.append(reinterpret_cast<const char*>(bytes), static_cast<std::size_t>(size));
}

// Calls `change` once per valid code point, from first to last. Title relies on this order to
// carry its state along.
template <class F>
std::string Map(std::string_view text, F change) {
    std::string changed;
    changed.reserve(text.size());
    while (!text.empty()) {
        const Letter letter = Take(text);
        Append(changed, letter < 0 ? letter : change(letter));
    }
    return changed;
}

bool AreEqualIgnoringCase(Letter a, Letter b) {
    if (a == b) return true;
    const bool areValid = a >= 0 && b >= 0;
    return areValid && utf8proc_tolower(a) == utf8proc_tolower(b);
}

std::size_t Utf16UnitsOf(Letter letter) {
    return letter > 0xFFFF ? 2 : 1;
}

/// Whether a character can be part of a word. If so, the next character doesn't begin a new word.
bool IsInWord(Letter letter) {
    switch (utf8proc_category(letter)) {
    case UTF8PROC_CATEGORY_LU:
    case UTF8PROC_CATEGORY_LL:
    case UTF8PROC_CATEGORY_LT:
    case UTF8PROC_CATEGORY_LM:
    case UTF8PROC_CATEGORY_LO:
    case UTF8PROC_CATEGORY_MN:
    case UTF8PROC_CATEGORY_MC:
    case UTF8PROC_CATEGORY_ND:
        return true;
    default:
        return letter == '\'' || letter == 0x2019; // the straight and the curly apostrophe
    }
}

} // namespace

std::string Letters::Upper(std::string_view text) {
    return Map(text, utf8proc_toupper);
}

std::string Letters::Lower(std::string_view text) {
    return Map(text, utf8proc_tolower);
}

std::string Letters::Title(std::string_view text) {
    return Map(text, [isInWord = false](Letter letter) mutable {
        // isInWord still describes the previous letter here, so it has to be read before it is
        // updated. Digits count as parts of words: "3RD don't" becomes "3rd Don't".
        const bool isFirst = !isInWord;
        isInWord = IsInWord(letter);
        return isFirst ? utf8proc_totitle(letter) : utf8proc_tolower(letter);
    });
}

bool Letters::EqualIgnoringCase(std::string_view a, std::string_view b) {
    while (!a.empty() && !b.empty()) {
        const Letter x = Take(a);
        const Letter y = Take(b);
        if (!AreEqualIgnoringCase(x, y)) return false;
    }
    return a.empty() && b.empty();
}

std::size_t Letters::Utf16Length(std::string_view text) {
    std::size_t length = 0;
    while (!text.empty()) {
        const Letter letter = Take(text);
        length += Utf16UnitsOf(letter);
    }
    return length;
}

// In a text of an a, an emoji of four bytes and a b, the emoji has units 1 and 2. So unit 2 leads
// to byte offset 1, and unit 3 to 5.
std::size_t Letters::Utf16ToByteOffset(std::string_view text, std::size_t unit) {
    std::string_view rest = text;
    while (!rest.empty()) {
        const std::size_t offset = text.size() - rest.size();
        const Letter letter = Take(rest);
        const std::size_t units = Utf16UnitsOf(letter);
        if (unit < units) return offset;
        unit -= units;
    }
    return text.size();
}

std::string_view Letters::Utf16Substring(std::string_view text, std::size_t first, std::size_t count) {
    // The comparison keeps first + count from overflowing. If the end falls inside a character,
    // the offset is that of its start, so the half character is dropped.
    const std::size_t end = count < SIZE_MAX - first ? Utf16ToByteOffset(text, first + count) : text.size();
    std::size_t begin = Utf16ToByteOffset(text, first);
    // If `first` is the second unit of a character, the text before that character is shorter than
    // `first`, and the next character starts one unit later. With first 2 in the example above,
    // begin moves from 1 to 5.
    const bool startsInsideCharacter = Utf16Length(text.substr(0, begin)) < first;
    if (startsInsideCharacter) begin = Utf16ToByteOffset(text, first + 1);
    return text.substr(begin, end < begin ? 0 : end - begin);
}

std::string Letters::FromUtf16(std::string_view bytes) {
    std::string text;
    const auto unitAt = [&](std::size_t i) -> Letter {
        // Past the end this gives 0, which isn't a second half, so a lone first half at the end is
        // replaced.
        if (i + 1 >= bytes.size()) return 0;
        return static_cast<unsigned char>(bytes[i]) | static_cast<unsigned char>(bytes[i + 1]) << 8;
    };
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const Letter unit = unitAt(i);
        const bool isHalf = unit >= 0xD800 && unit <= 0xDFFF; // of a character that takes two units
        if (!isHalf) {
            Append(text, unit);
            continue;
        }
        const Letter second = unitAt(i + 2);
        const bool isPair = unit < 0xDC00 && second >= 0xDC00 && second <= 0xDFFF;
        if (isPair) {
            // 0xD83D and 0xDE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
            Append(text, 0x10000 + ((unit - 0xD800) << 10) + (second - 0xDC00));
            i += 2;
        } else {
            // Only this unit is used up, so the next one is still converted by itself.
            Append(text, Replacement);
        }
    }
    return text;
}

std::string_view Letters::Trim(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n\v\f";
    // For a text of blanks alone, min limits npos to the size. The rest is empty then, and npos +
    // 1 = 0 below keeps it so.
    text.remove_prefix(std::min(text.find_first_not_of(Blanks), text.size()));
    return text.substr(0, text.find_last_not_of(Blanks) + 1);
}

std::vector<std::string_view> Letters::Split(std::string_view text, char mark) {
    std::vector<std::string_view> parts;
    for (std::size_t end = text.find(mark); end != text.npos; end = text.find(mark)) {
        parts.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    parts.push_back(text);
    return parts;
}

std::string Letters::Replace(std::string text, std::string_view mark, std::string_view with) {
    // The search goes on after the inserted text, so replacing "a" with "aa" comes to an end.
    for (std::size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + with.size()))
        text.replace(at, mark.size(), with);
    return text;
}
