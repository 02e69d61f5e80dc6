/*
 * Writes each byte as two lowercase digits, high half first, and reads such pairs back.
 */
#include "Hex.h"

#include <charconv>

std::string Hex::Encode(std::string_view bytes) {
    constexpr const char* digits = "0123456789abcdef";
    std::string text;
    text.reserve(2 * bytes.size());
    for (const char byte : bytes) {
        // The mask keeps the index within 0 to 15 even if `char` is signed and the byte negative.
        text += digits[byte >> 4 & 15];
        text += digits[byte & 15];
    }
    return text;
}

std::string Hex::Decode(std::string_view digits) {
    std::string bytes;
    bytes.reserve(digits.size() / 2);
    // A single digit left at the end is ignored.
    for (; digits.size() > 1; digits.remove_prefix(2)) {
        int byte = 0;
        std::from_chars(digits.data(), digits.data() + 2, byte, 16);
        bytes += static_cast<char>(byte);
    }
    return bytes;
}
