/*
 * Converts bytes to Base64 text and back by moving bits through a small buffer, 8 at a time on one
 * side and 6 on the other. Both encoders share EncodeWith and differ in alphabet and padding.
 */
#include "engine/data/Base64.h"

#include <cstdint>

namespace {

constexpr std::string_view Standard = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view ForUrl = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

std::string EncodeWith(std::string_view letters, std::string_view bytes) {
    std::string text;
    text.reserve(bytes.size() * 4 / 3 + 4);
    std::uint32_t bits = 0;
    int bitCount = 0;
    for (const char byte : bytes) {
        // Used bits are never cleared. They shift out at the top, and the mask hides the rest.
        bits = (bits << 8) | static_cast<unsigned char>(byte);
        bitCount += 8;
        while (bitCount >= 6) {
            bitCount -= 6;
            text += letters[(bits >> bitCount) & 63];
        }
    }
    // Fills the last letter with zero bits: the byte "M" gives "TQ", which Encode pads to "TQ==".
    if (bitCount > 0) text += letters[(bits << (6 - bitCount)) & 63];
    return text;
}

} // namespace

std::string Base64::Encode(std::string_view bytes) {
    std::string text = EncodeWith(Standard, bytes);
    text.resize((text.size() + 3) / 4 * 4, '=');
    return text;
}

std::string Base64::EncodeForUrl(std::string_view bytes) {
    return EncodeWith(ForUrl, bytes);
}

std::optional<std::string> Base64::Decode(std::string_view text) {
    for (int padding = 0; padding < 2 && text.ends_with('='); ++padding) text.remove_suffix(1);
    // A single leftover letter has only 6 bits, too few for a byte.
    if (text.size() % 4 == 1) return {};
    std::string bytes;
    bytes.reserve(text.size() * 3 / 4);
    std::uint32_t bits = 0;
    int bitCount = 0;
    for (const char letter : text) {
        std::size_t value = Standard.find(letter);
        if (value == std::string_view::npos) value = ForUrl.find(letter);
        if (value == std::string_view::npos) return {};
        bits = (bits << 6) | static_cast<std::uint32_t>(value);
        bitCount += 6;
        if (bitCount < 8) continue;
        bitCount -= 8;
        bytes += static_cast<char>((bits >> bitCount) & 255);
    }
    // Up to 4 leftover bits are dropped.
    return bytes;
}
