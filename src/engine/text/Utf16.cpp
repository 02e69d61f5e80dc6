/*
 * Converts texts between UTF-8 and UTF-16 and finds the starts of clusters with utf8proc. Next
 * joins surrogate pairs for both ToUtf8 and FindClusters. Broken input never stops a conversion:
 * each bad byte or lone surrogate becomes one U+FFFD.
 */
#include "engine/text/Utf16.h"

#include <utf8proc.h>

namespace Utf16 {

namespace {

constexpr char32_t ReplacementCharacter = 0xFFFD;

// The top six bits decide: 0xD800 to 0xDBFF are high surrogates, 0xDC00 to 0xDFFF low ones.
bool IsHigh(char16_t unit) {
    return (unit & 0xFC00) == 0xD800;
}
bool IsLow(char16_t unit) {
    return (unit & 0xFC00) == 0xDC00;
}

void AppendUtf8(std::string& result, char32_t character) {
    utf8proc_uint8_t bytes[4];
    const auto count = utf8proc_encode_char(utf8proc_int32_t(character), bytes);
    result.append(reinterpret_cast<const char*>(bytes), size_t(count));
}

} // namespace

void Append(std::u16string& units, char32_t character) {
    if (character < 0x10000) {
        units += char16_t(character);
    } else {
        // U+1F600 minus 0x10000 is 0xF600. Its upper bits, 0x3D, give 0xD83D and its lower ten
        // bits, 0x200, give 0xDE00.
        units += char16_t(0xD800 + ((character - 0x10000) >> 10));
        units += char16_t(0xDC00 + (character & 0x3FF));
    }
}

void Append(std::u16string& units, std::string_view utf8) {
    const auto* bytes = reinterpret_cast<const utf8proc_uint8_t*>(utf8.data());
    for (size_t at = 0; at < utf8.size();) {
        if (bytes[at] < 0x80) {
            units += char16_t(bytes[at]);
            ++at;
            continue;
        }
        utf8proc_int32_t character;
        const auto length = utf8proc_iterate(bytes + at, utf8proc_ssize_t(utf8.size() - at), &character);
        Append(units, length > 0 ? char32_t(character) : ReplacementCharacter);
        // Skipping a single byte after an error keeps the loop moving and finds the next valid
        // character.
        at += length > 0 ? size_t(length) : 1;
    }
}

std::u16string From(std::string_view utf8) {
    std::u16string units;
    // UTF-16 never needs more units than UTF-8 needs bytes, so this is enough room.
    units.reserve(utf8.size());
    Append(units, utf8);
    return units;
}

// `index` must be less than the number of units.
char32_t Next(std::u16string_view units, size_t& index) {
    const char16_t unit = units[index];
    ++index;
    if (!IsHigh(unit) && !IsLow(unit)) return unit;
    // Only the unpaired unit is consumed, so the one after it is read on its own.
    if (IsLow(unit) || index == units.size() || !IsLow(units[index])) return ReplacementCharacter;
    const char16_t low = units[index];
    ++index;
    return 0x10000 + (char32_t(unit & 0x3FF) << 10) + (low & 0x3FF);
}

void ToUtf8(std::u16string_view units, std::string& result) {
    result.clear();
    for (size_t at = 0; at < units.size();) {
        if (units[at] < 0x80) {
            result += char(units[at]);
            ++at;
        } else {
            AppendUtf8(result, Next(units, at));
        }
    }
}

std::string ToUtf8(std::u16string_view units) {
    std::string result;
    ToUtf8(units, result);
    return result;
}

void FindClusters(std::u16string_view units, std::vector<uint8_t>& starts) {
    starts.assign(units.size(), 0);
    char32_t before = 0;
    utf8proc_int32_t state = 0;
    for (size_t at = 0; at < units.size();) {
        const size_t first = at;
        const char32_t character = Next(units, at);
        // Below U+0300, only the two halves of "\r\n" belong together.
        const bool plain = character < 0x300 && before < 0x300 && character != '\n';
        if (first == 0 || plain) {
            // Only the first unit is marked, so the low half of a surrogate pair keeps its 0.
            starts[first] = 1;
            // The state describes the cluster so far, for instance whether a flag is half
            // complete, and mustn't carry over a break that utf8proc didn't see.
            state = 0;
        } else {
            starts[first] = utf8proc_grapheme_break_stateful(utf8proc_int32_t(before),
                                                             utf8proc_int32_t(character), &state);
        }
        before = character;
    }
}

} // namespace Utf16
